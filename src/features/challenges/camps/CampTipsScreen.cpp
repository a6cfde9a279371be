/*
 * Contains two independent parts. CampTipsScreen announces the role's camp and closes by itself
 * after four seconds or on a click. CampTips keeps a label over an object in the scene: it looks
 * the object up once in Start, then decides in each Update whether the label shows, where and how
 * large.
 */
#include "features/challenges/camps/CampTipsScreen.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/TimerBehaviour.h"
#include "core/common/Geometry.h"
#include "core/common/SceneSearch.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_camp_info.pb.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

// The timer is set and removed under this one key.
static constexpr const char* kTimer = "campTipsTimer";

void CampTipsScreen::OnLoadSuccess() {
  constexpr float kStays = 4;  // s
  ScreenBase::OnLoadSuccess();
  auto row = DataManager::Instance()->GetCampInfoByCamp(Store()->MyCamp());
  // Without a row for the camp there is nothing to tell, so the screen closes before it starts a
  // sound or a timer.
  if (!row) return OnClose();
  SoundManager::PlayUISound(UISoundID::ScreenTips);
  const std::string name = GetUIText(row->camp_name());
  control->lbTitle->SetText(GetUIText("uiCampTipsCampSelected", {name}));
  control->lbCreed->SetText(GetUIText(row->camp_creed()));
  control->lbSign->SetText(GetUIText("uiCampTipsCampSign", {name}));
  control->spCamp->spriteName = row->camp_icon();
  TimerBehaviour::After(kStays, On<&CampTipsScreen::OnClose>(this), true, kTimer);
  BindClick(control->btnClose, On<&CampTipsScreen::OnClickClose>(this));
}

void CampTipsScreen::OnClickClose() {
  Click();
  OnClose();
}
void CampTipsScreen::OnClose() {
  // After a click the timer is still running; left alone, it would close the screen a second time.
  TimerBehaviour::Instance()->RemoveTimer(kTimer);
  ScreenBase::OnClose();
}

SCREEN(CampTipsScreen);

// ---- In a scene

void CampTips::Fields(FieldList& f) {
  f("lbTitle", lbTitle)("targetPath", targetPath)("showDistance", showDistance, Optional)("vOffset", vOffset, Optional);
  f("midDistance", midDistance, Optional);
}

// This is the only search. If it finds nothing, IsNear stays false and the label invisible.
void CampTips::Start() { target = CommonUtil::Find(targetPath); }

bool CampTips::IsNear() const {
  auto hero = AppGlobal::m_MainPlayer;
  return target && target->ActiveInHierarchy() && hero && hero->m_EntityGo &&
         Vector3::Distance(target->Position(), hero->GetPos()) <= static_cast<float>(showDistance) &&
         CommonUtil::IsInCameraViewField(target->Position());
}

void CampTips::Update() {
  constexpr float kSmallest = 0.2f, kLargest = 0.5f;
  // IsNear comes first because it also proves that target and hero exist, which the rest of the
  // line and the scaling below rely on.
  const bool isShown = IsNear() && FollowOnScreen(lbTitle->object, target->Position() + vOffset);
  SetAlpha(lbTitle, isShown ? 1 : 0);
  if (!isShown) return;
  Vector3 way = target->Position() - AppGlobal::m_MainPlayer->GetPos();
  // Height doesn't count for the size, though it does for the distance in IsNear.
  way.y = 0;
  // With midDistance 2, the scale is 0.4 at a distance of 5. At 20 it would be 0.1 and is raised
  // to 0.2; at 2 it would be 1 and is cut to 0.5.
  lbTitle->object->localScale = Vector3::one * std::clamp(midDistance / way.Length(), kSmallest, kLargest);
}
