// `npm run check`: types and lint alone.
import { checkTypesAndLint } from "./steps";

checkTypesAndLint();
