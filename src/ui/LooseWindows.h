#pragma once

// Details of a thing and purchases lie above all screens and belong to none: hidden when the player is led elsewhere.
void HideLooseWindows();
