import { prefersReducedMotion } from '#app/components/motion/prefersReducedMotion.ts';

export interface SpringConfig {
  stiffness: number;
  damping: number;
  /** The spring rests once both distance and speed are below it. */
  precision?: number;
}

/** Fixed steps keep the motion the same at every frame rate. */
const stepMs = 1000 / 240;
/** After a long pause, as in a background tab, the spring does not catch up. */
const maxFrameMs = 100;

/** A value that moves to its target like a damped spring, and is applied at each frame without rendering. */
export class Spring {
  #value: number;
  #velocity = 0;
  #frame = 0;
  readonly #apply: (value: number) => void;

  constructor(value: number, apply: (value: number) => void) {
    this.#value = value;
    this.#apply = apply;
  }

  jumpTo(value: number): void {
    this.stop();
    this.#value = value;
    this.#velocity = 0;
    this.#apply(value);
  }

  /** Jumps when there is no `config`. */
  moveTo(target: number, config: SpringConfig | undefined): void {
    if (!config || prefersReducedMotion()) {
      this.jumpTo(target);
      return;
    }
    const { stiffness, damping, precision = 0.01 } = config;
    let time = performance.now();
    const advance = () => {
      const now = performance.now();
      for (time = Math.max(time, now - maxFrameMs); time < now; time += stepMs) {
        const force = stiffness * (target - this.#value) - damping * this.#velocity;
        this.#velocity += (force * stepMs) / 1000;
        this.#value += (this.#velocity * stepMs) / 1000;
      }
      if (Math.abs(this.#velocity) < precision && Math.abs(target - this.#value) < precision) {
        this.jumpTo(target);
      } else {
        this.#frame = requestAnimationFrame(advance);
        this.#apply(this.#value);
      }
    };
    this.stop();
    this.#frame = requestAnimationFrame(advance);
  }

  stop(): void {
    cancelAnimationFrame(this.#frame);
  }
}
