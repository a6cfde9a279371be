#pragma once

// Lets templates of screens name what their widgets carry.
void AddWidgetComponents();
