/*
 * Opens the room setup and puts the right kind of CreateRoomInfo behind it. Once loaded, Show
 * picks the component by the selected mode, adds it to the control's object and refreshes it; only
 * then are the buttons and pickers bound to it. They are bound through the base class, so each
 * event ends in the override of the chosen mode. SetSetting may come before or after loading, and
 * isSetting_ carries it across.
 */
#include "features/rooms/create/CreateRoomInfoScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/ui/EventCamera.h"
#include "features/rooms/create/CreateRoomInfoBossRush.h"
#include "features/rooms/create/CreateRoomInfoControl.h"
#include "features/rooms/create/CreateRoomInfoInstanceRank.h"
#include "features/rooms/create/CreateRoomInfoPvp.h"
#include "features/rooms/create/CreateRoomInfoTeamBattle.h"
#include "features/session/MultiplayManager.h"
#include "features/skills/fashion/FashionScreen.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/widgets/FitScreen.h"

// Turns a click on the drag area into a choice: the item whose middle is nearest in height gets
// centred, and a click beside them all does nothing.
static void ChooseByClick(Handle<Widget> dragArea, Handle<CenterOnChild> picker) {
  BindClick(dragArea,
            {picker, [picker] {
               constexpr float kItemHeight = 52;  // with the gap to the next
               auto camera = EventCamera::Main();
               for (SceneObject* item : picker->object->Children()) {
                 const float height = camera->WorldToScreenPoint(item->Position()).y;
                 // The step between items is measured on the screen, so it fits any scale. If an
                 // item lies at 300 and the point 52 units above it at 378, clicks less than 39
                 // away from 300 belong to it.
                 const float next = camera->WorldToScreenPoint(item->TransformPoint({0, kItemHeight})).y;
                 if (item->ActiveSelf() && std::abs(EventCamera::LastEventPosition().y - height) < (next - height) / 2)
                   return picker->CenterOn(item);
               }
             }});
}

void CreateRoomInfoScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  title_.emplace();
  // Has to come before the bindings, since it creates the createRoomInfo that they are tied to.
  Show();
  auto& c = *control;
  auto info = createRoomInfo;
  BindClick(c.closeBtn, On<&CreateRoomInfo::CloseBtn>(info.Get()));
  BindClick(c.StartGameBtn, On<&CreateRoomInfo::StartBtnClick>(info.Get()));
  c.diffCenter->onCenter.Add(On<&CreateRoomInfo::OndiffCenter>(info.Get()));
  c.layerCenter->onCenter.Add(On<&CreateRoomInfo::OnLayerCenter>(info.Get()));
  c.layerCenter2->onCenter.Add(On<&CreateRoomInfo::OnLayer2Center>(info.Get()));
  ChooseByClick(c.diffSVDrag, c.diffCenter);
  ChooseByClick(c.layerSVDrag, c.layerCenter);
  ChooseByClick(c.layerSVDrag2, c.layerCenter2);
  for (auto& picker : {c.diffSV, c.layerSV, c.layer2SV})
    picker->onDragStarted.Add(Action<>([] { SoundManager::PlayUISound(UISoundID::MultiplayChangeLayer); }));
  CoverDisplay(c, c.maskBG);
  CoverDisplay(c, c.BG);
}

void CreateRoomInfoScreen::Show() {
  mode = MultiplayManager::Instance()->SelectMode;
  auto& top = *control->object;
  switch (mode) {
    case MultiplayerType::PVP: createRoomInfo = top.Add<CreateRoomInfoPvp>(); break;
    case MultiplayerType::TeamBattle: {
      auto battle = top.Add<CreateRoomInfoTeamBattle>();
      // Set before Refresh, unlike the duel's flag, which SetSetting passes on after it.
      battle->isModify = isSetting_;
      createRoomInfo = battle;
      break;
    }
    case MultiplayerType::BossRush: createRoomInfo = top.Add<CreateRoomInfoBossRush>(); break;
    default: createRoomInfo = top.Add<CreateRoomInfoInstanceRank>(); break;
  }
  // Both are filled in before Refresh, so that it can already rely on them.
  createRoomInfo->screen = this;
  createRoomInfo->mode = mode;
  createRoomInfo->Refresh();
  if (isSetting_) SetSetting(true);
  ShowDifficultyMode();
}

void CreateRoomInfoScreen::ShowDifficultyMode() {
  auto data = DataManager::Instance();
  const int32 difficulty = Store()->DifficultyMode();
  // Below, the leading :: is needed, because inside this class a plain Show means the member
  // without arguments.
  const bool isShown = difficulty > 0 && data->IsFunctionOpen(FunctionType::ChangeHardMode);
  ::Show(control->worldDiff, isShown);
  if (!isShown) return;
  control->worldDiff->SetText(data->GetHardModeNameWithColor(difficulty));
  control->worldDiffSp->spriteName = data->GetHardModeIconName(difficulty, false).second;
}

void CreateRoomInfoScreen::SetSetting(bool isSetting) {
  // Kept even if there is no createRoomInfo yet; Show then calls this again once it has made one.
  isSetting_ = isSetting;  // for one that hasn't loaded yet
  // The cast below holds only for PVP, where Show has added a CreateRoomInfoPvp.
  if (!createRoomInfo || mode != MultiplayerType::PVP) return;
  createRoomInfo.As<CreateRoomInfoPvp>()->SetModify(isSetting);
  // Without its collider the name can't be tapped, so a room that stands keeps its name.
  if (auto touch = control->roomName->Get<BoxCollider>()) touch->SetEnabled(!isSetting);
}

void CreateRoomInfoScreen::OnClose() {
  // The fashion screen may not be there; if it is, its panel is shown again.
  if (auto fashion = GameUIRoots::Get<FashionScreen>()) ::Show(fashion->mPanelRoot, true);
  ScreenBase::OnClose();
  // Ends what OnLoadSuccess began with emplace.
  title_.reset();
}

SCREEN(CreateRoomInfoScreen);
