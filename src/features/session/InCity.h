#pragma once

bool IsInCity();  // or in the guild's hall, which has rooms, too
