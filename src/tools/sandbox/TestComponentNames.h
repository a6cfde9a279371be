#pragma once

void AddTestComponents();  // makes those of scenes for testers known
