import type { NewsItem } from "../../api/news";

