/*
 * Shows the name and effect of a difficulty for two seconds, then hides its object. The effect is
 * loaded only when the mode differs from the last one, and curHardMode ties a finished load to the
 * latest request.
 */
#include "features/chapters/modes/HardModeTips.h"

#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/TimerBehaviour.h"
#include "core/TransformExtension.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "net/TextKey.h"
#include "ui/SmallWords.h"

static constexpr const char* hardModeTimer = "hardModeTimer";

void HardModeTips::Fields(FieldList& f) { f("goEffRoot", goEffRoot)("lbHardModeName", lbHardModeName); }

void HardModeTips::ShowHardMode(int32 mode) {
  if (mode != curHardMode) LoadEffect(mode);
  if (!Proto::Com::RoleDifficultyMode_IsValid(mode)) return;
  lbHardModeName->SetText(GetUIText(TextKey(static_cast<Proto::Com::RoleDifficultyMode>(mode))));
  object->SetActive(true);
  Get<Panel>()->sortingOrder = 0;  // not that of the tips it stands with: what opens meanwhile covers it
  // The old timer goes first. Otherwise a second call after 1.5 s would be hidden by the first
  // timer half a second later.
  TimerBehaviour::Instance()->RemoveTimer(hardModeTimer);
  TimerBehaviour::After(ShowTime, On<&HardModeTips::onClose>(this), false, hardModeTimer);
}

void HardModeTips::LoadEffect(int32 mode) {
  TransformExtension::DestroyAllChild(goEffRoot);
  // Set before the load begins, so that the callback passes its check even if it comes at once.
  curHardMode = mode;
  ResourceManager::Instance()->LoadResource(
      "arts/effect/$2d_prefeb/$Common/UI_Difficultychange_" + std::to_string(mode) + "_eff.prefab",
      ResLoadDelegate(this, [this, mode](Shared<ResLoadParams>, Handle<Object> loaded) {
        auto effect = loaded.As<SceneObject>();
        // A load can finish after another mode was asked for: if 2 is followed by 3, the effect of
        // 2 is dropped here.
        if (!effect || mode != curHardMode) return;
        goEffRoot->SetActive(true);
        AddChild(goEffRoot, effect);
      }));
}

void HardModeTips::onClose() { object->SetActive(false); }
