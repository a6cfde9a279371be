#pragma once

bool IsInCity();  // or in the guild's hall, which has rooms, too
bool IsOnTheWayHome();  // or there: a notice that waited behind another must not lead him there once more
