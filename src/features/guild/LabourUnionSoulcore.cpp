/*
 * Shows the soul core of the hall, decides whether a grace can be claimed, and moves the camera to
 * the core and back. The hero's entry into the trigger makes the screen offer its button; the
 * panel behind it calls back for the camera and for HasGrace. Leaving the trigger undoes all of
 * this. The screen reads showSoulcore to choose its buttons.
 */
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/TimeUtil.h"
#include "cs/cs_activity.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "features/guild/LabourUnionManager.h"
#include "features/guild/LabourUnionScreen.h"
#include "fx/LookAtTarget.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "player/input/CustomInputManager.h"
#include "ui/SmallWords.h"

void LabourUnionSoulcore::Fields(FieldList& f) {
  f("soulcore", soulcore)("soulcoreShineEff", soulcoreShineEff, Optional);
}

void LabourUnionSoulcore::ShowSoulcore(bool show) {
  if (show)
    if (auto picture = soulcore->Get<LookAtTarget2D>()) picture->target = AppGlobal::MainCamera();
  Show(soulcoreShineEff, show);
  Show(soulcore, show);
  showSoulcore = show;
}

void LabourUnionSoulcore::OnTriggerEnter(Handle<Collider> other) {
  if (other->object->tag != "hero") return;
  if (auto screen = LabourUnionManager::Find()->Lus()) screen->ShowSoulcoreTriggerButton();
}
void LabourUnionSoulcore::OnTriggerExit(Handle<Collider> other) {
  if (other->object->tag != "hero") return;
  // Done before the screen is looked up, so that the entry goes even when there is no screen.
  CustomInputManager::RemoveForceShowMainCityMouseList("labour");
  auto hall = LabourUnionManager::Find();
  if (auto screen = hall->Lus()) {
    screen->HideSoulcoreTriggerButton();
    screen->HideSoulcorePanel();
  }
  hall->CancelFocusSoulcore();
}

// ---- Whether there is a grace to be claimed

void LabourUnionManager::HandleShowSoulcore(Shared<Proto::CS::GuildGraceInfoRes> reply) {
  if (!reply) return;
  const bool hasWindow = !reply->time_start().empty() || !reply->time_end().empty();
  // An answer without any window is asked for once more and no further: after two empty answers
  // only one extra request has been sent.
  if (!hasWindow && !std::exchange(hasAskedAgain_, true)) CClientSendMessage::SendGuildGraceInfoReq();
  if (!HasGrace()) ShowSoulcoreTest(0.5f);
}
bool LabourUnionManager::HasGrace() {
  auto grace = Store()->guildGraceInfo;
  return grace && !grace->claimed() && IsDuringEventPeriod(grace->time_start(), grace->time_end());
}

// Only hours and minutes count. Without a window from the server the tables have one.
bool LabourUnionManager::IsDuringEventPeriod(const std::string& start, const std::string& end) {
  std::optional<DateTime> from = DateTime::Parse(start), until = DateTime::Parse(end);
  auto minute = [](DateTime time) { return time.Hour() * 60 + time.Minute(); };
  // A time that cannot be read becomes -1. As the beginning it lets the window start at midnight,
  // as the end it keeps the window shut.
  int32 begins = from ? minute(*from) : -1, ends = until ? minute(*until) : -1;
  if (start.empty() && end.empty()) {
    const auto window = Split(DataManager::Instance()->GetGlobalValue(GlobalType::GuildGraceOpenTime, "0:0-0:0"), '-');
    auto read = [](const std::string& text) {
      const auto parts = Split(text, ':');
      return ParseNumber<int32>(parts[0]).value_or(0) * 60 + ParseNumber<int32>(parts.back()).value_or(0);
    };
    begins = read(window[0]);
    ends = read(window.back());
  }
  const int32 now = minute(TimeUtil::GetDate(ProxyUser::Instance()->ServerTime() * 1000));
  // Both ends are excluded, and the window has to lie within one day. 19:30-20:30 becomes 1170 to
  // 1230 and holds from 19:31 to 20:29; the default 0:0-0:0 never holds.
  return now > begins && now < ends;
}

void LabourUnionManager::ShowSoulcoreTest(float delay) {
  auto show = Action<>(this, [this] { labourUnionSoulcore->ShowSoulcore(true); });
  delay < 0.01f ? show() : Invoke(show, delay);
}

// ---- The camera goes to it

void LabourUnionManager::FocusSoulcore() {
  Show(XoqFixedFollowCamera(), false);
  SetBloom(BloomIntensity, BloomThreshold);
  // Camera and bloom are set on each call, but a second movement is not started while one is in
  // force.
  if (isFocusing) return;
  const Vector3 hero = AppGlobal::m_MainPlayer->GetPos();
  const Vector3 first = cameraSeeSoulcorePos1->Position(), second = cameraSeeSoulcorePos2->Position();
  // The nearer of the two places to the hero is taken, the second if both are equally far.
  const Vector3 stop = Vector3::Distance(hero, first) < Vector3::Distance(hero, second) ? first : second;
  StartRoutine(MoveCamera(stop, Quaternion::LookRotation(FocusSoulcorePos->Position() - stop), false));
}
// Also called when the hero leaves without having opened the panel, so it must do no harm when
// nothing was focused.
void LabourUnionManager::CancelFocusSoulcore() {
  Show(XoqFixedFollowCamera(), true);
  isFocusing = false;
  SetBloom(oriBloomIntensity, oriBloomThreshold);
}
