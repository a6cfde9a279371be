#pragma once

// Makes the game's own components known to texts.
void AddGameComponents();
