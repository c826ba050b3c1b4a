export { EntityForm } from './EntityForm.tsx';
export { EntityFormField } from './EntityFormField.tsx';
export { EntityFormGroup } from './EntityFormGroup.tsx';
