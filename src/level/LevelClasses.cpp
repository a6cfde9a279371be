/*
 * Finds the component type for a class name as it is written in a level's file. A fixed table
 * pairs each name with a function that gives the type, and FindLevelClass goes through it from the
 * top and calls the function of the row that matches. Nothing is registered at run time, so a
 * class has to have a row here to be found.
 */
#include "level/LevelClasses.h"

#include "level/ComplexBlurEffect.h"
#include "level/XoqComplexAirWall.h"
#include "level/XoqComplexDirectionLineManager.h"
#include "level/XoqComplexLevelController.h"
#include "level/XoqComplexLevelManager.h"
#include "level/XoqComplexRefresh.h"
#include "level/XoqComplexSceneFourAttributeEff.h"
#include "level/XoqComplexShake.h"
#include "level/XoqComplexTrigger.h"
#include "level/XoqEventManager.h"
#include "level/XoqSceneObjManager.h"
#include "level/cameras/XoqAutoCamera.h"
#include "level/cameras/XoqComplexBossCamera.h"
#include "level/cameras/XoqComplexCamera.h"
#include "level/cameras/XoqComplexFreeCamera.h"
#include "level/cameras/XoqComplexHeroAnimCamera.h"
#include "level/cameras/XoqComplexPathCamera.h"
#include "level/cameras/XoqFixedCamera.h"
#include "level/cameras/XoqFixedFollowCamera.h"
#include "level/cameras/XoqStoryCamera.h"
#include "level/cameras/XoqVirtualLockCamera.h"
#include "level/traps/XoqTrapManager.h"
#include "story/XoqStoryMovie.h"

namespace {

// Holds a function instead of the type itself, so the table can be constexpr and ComponentType::Of
// is called only for the row that was asked for.
struct LevelClass {
  // Points into a string literal, which lives as long as the program, so nothing has to be copied
  // or freed.
  std::string_view classType;
  const ComponentType& (*type)();
};

// The texts are what the levels' files contain. If a C++ class is renamed, its text must stay, or
// levels that name it no longer find it.
constexpr LevelClass kLevelClasses[] = {
    {"XoqGame.complex.XoqEventManager", ComponentType::Of<XoqEventManager>},
    {"XoqGame.complex.XoqComplexLevelController", ComponentType::Of<XoqComplexLevelController>},
    {"XoqGame.complex.XoqComplexLevelManager", ComponentType::Of<XoqComplexLevelManager>},
    {"XoqGame.complex.XoqComplexTrigger", ComponentType::Of<XoqComplexTrigger>},
    {"XoqGame.complex.XoqComplexRefresh", ComponentType::Of<XoqComplexRefresh>},
    {"XoqGame.complex.XoqComplexAirWall", ComponentType::Of<XoqComplexAirWall>},
    {"XoqGame.complex.XoqTrapManager", ComponentType::Of<XoqTrapManager>},
    {"XoqGame.complex.XoqSceneObjManager", ComponentType::Of<XoqSceneObjManager>},
    {"XoqGame.complex.XoqComplexDirectionLineManager", ComponentType::Of<XoqComplexDirectionLineManager>},
    {"XoqGame.complex.XoqComplexDirectionLine", ComponentType::Of<XoqComplexDirectionLine>},
    {"XoqGame.complex.XoqComplexShake", ComponentType::Of<XoqComplexShake>},
    {"XoqGame.complex.ComplexBlurEffect", ComponentType::Of<ComplexBlurEffect>},
    {"XoqGame.complex.XoqComplexSceneFourAttributeEff", ComponentType::Of<XoqComplexSceneFourAttributeEff>},
    {"XoqGame.complex.XoqFixedFollowCamera", ComponentType::Of<XoqFixedFollowCamera>},
    {"XoqGame.complex.XoqVirtualLockCamera", ComponentType::Of<XoqVirtualLockCamera>},
    {"XoqGame.complex.XoqFixedCamera", ComponentType::Of<XoqFixedCamera>},
    {"XoqGame.complex.XoqComplexPathCamera", ComponentType::Of<XoqComplexPathCamera>},
    {"XoqGame.complex.XoqComplexCamera", ComponentType::Of<XoqComplexCamera>},
    {"XoqGame.complex.XoqComplexBossCamera", ComponentType::Of<XoqComplexBossCamera>},
    {"XoqGame.complex.XoqAutoCamera", ComponentType::Of<XoqAutoCamera>},
    {"XoqGame.complex.XoqComplexFreeCamera", ComponentType::Of<XoqComplexFreeCamera>},
    {"XoqGame.complex.XoqStoryCamera", ComponentType::Of<XoqStoryCamera>},
    {"XoqGame.complex.XoqComplexHeroAnimCamera", ComponentType::Of<XoqComplexHeroAnimCamera>},
    {"XoqGame.complex.XoqStoryMovie", ComponentType::Of<XoqStoryMovie>},
};

}  // namespace

// The whole name has to match, with its prefix and its case: "XoqGame.complex.XoqComplexShake" is
// found, "XoqComplexShake" isn't. The result points to the type that ComponentType::Of refers to,
// so the caller must not delete it.
const ComponentType* FindLevelClass(std::string_view classType) {
  for (auto& row : kLevelClasses)
    if (row.classType == classType) return &row.type();
  // An unknown name isn't logged here, so the caller has to test for nullptr.
  return nullptr;
}
