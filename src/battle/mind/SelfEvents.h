#pragma once
#include <string>
#include <vector>

class EntityAIBase;

// What a state tells its own monster to do. The second parameter names it, the others belong to it.
void SendSelfEvent(EntityAIBase& entity, const std::vector<std::string>& params);
