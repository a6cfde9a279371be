#pragma once

// Lets templates of effects, figures and scenes name what they carry.
void AddEffectComponents();
