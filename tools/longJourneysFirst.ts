import { BaseSequencer, type TestSpecification } from 'vitest/node';

/** Short files that run for minutes. */
const isLong = ({ moduleId }: TestSpecification) => /\/e2e\/(tour|day)\//.test(moduleId);

/** Without timings from an earlier run, the test runner would start these last, and end on one busy worker. */
export class LongJourneysFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    return (await super.sort(files)).sort((a, b) => Number(isLong(b)) - Number(isLong(a)));
  }
}
