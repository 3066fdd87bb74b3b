#pragma once

// Opens the book in which players recommend others, as it stands now. Says so when nobody is in it.
void OpenRecommendationBook();
