#pragma once

void AddStoryComponents();  // makes them known to templates and scenes
