#include "level/LevelClasses.h"

#include "level/XoqComplexLevelManager.h"
#include "level/XoqComplexRefresh.h"
#include "level/XoqComplexTrigger.h"
#include "level/XoqEventManager.h"

namespace {

struct LevelClass {
  std::string_view classType;
  const ComponentType& (*type)();
};

constexpr LevelClass kLevelClasses[] = {
    {"XoqGame.complex.XoqEventManager", ComponentType::Of<XoqEventManager>},
    {"XoqGame.complex.XoqComplexLevelManager", ComponentType::Of<XoqComplexLevelManager>},
    {"XoqGame.complex.XoqComplexTrigger", ComponentType::Of<XoqComplexTrigger>},
    {"XoqGame.complex.XoqComplexRefresh", ComponentType::Of<XoqComplexRefresh>},
};

}  // namespace

const ComponentType* FindLevelClass(std::string_view classType) {
  for (auto& row : kLevelClasses)
    if (row.classType == classType) return &row.type();
  return nullptr;
}
