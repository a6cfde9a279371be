#pragma once

bool IsInCity();  // or in the guild's hall, which has rooms, too

// In the city, or leaving for it: a notice that is read only then must not send him there again.
bool IsOnTheWayHome();
