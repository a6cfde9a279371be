#include "battle/unit/ToughnessSystem.h"

ToughnessSystem::ToughnessSystem() {}
void ToughnessSystem::SetToughness(float toughness) { NOT_BUILT; }
void ToughnessSystem::SetExtraToughness(int32 extra) { NOT_BUILT; }
bool ToughnessSystem::DeductToughness(float deltaTough) { NOT_BUILT; }
void ToughnessSystem::Clear() {}
void ToughnessSystem::Recover() { NOT_BUILT; }
ToughnessSystem::~ToughnessSystem() = default;
