import type { Reporter, TestModule } from 'vitest/node';

/** Ends the run with the names of the tests that have passed only at their second try: each is a fault to find. */
export class SecondTries implements Reporter {
  onTestRunEnd(files: readonly TestModule[]): void {
    const repeated = files
      .flatMap((file) => [...file.children.allTests()])
      .filter((test) => test.diagnostic()?.flaky);
    if (repeated.length === 0) return;
    console.log(
      `Passed only at the second try:\n${repeated.map(({ fullName }) => `  ${fullName}`).join('\n')}`,
    );
  }
}
