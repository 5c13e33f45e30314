import { computed, signal } from '@angular/core';

/** Tasks during which the app shows that it is loading. Nothing adds or shows one yet. */
export class TaskLoader {
  private readonly tasks = signal<readonly string[]>([]);
  readonly visible = computed(() => this.tasks().length > 0);

  addTask(name: string): void {
    if (!this.isTaskAdded(name)) {
      this.tasks.update((tasks) => [...tasks, name]);
    }
  }

  removeTask(name: string): void {
    this.tasks.update((tasks) => tasks.filter((task) => task !== name));
  }

  isTaskAdded(name: string): boolean {
    return this.tasks().includes(name);
  }

  clear(): void {
    this.tasks.set([]);
  }
}
