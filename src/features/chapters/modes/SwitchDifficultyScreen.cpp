/*
 * Lets the player look at the difficulties and ask for another one. selectDiffMode passes a mode
 * to ShowDetails, which sets selectDifficulty and canSwitch along with the texts; onClickSwitch
 * relies on both. The request changes nothing here by itself: the screen closes when
 * Difficulty_Switch arrives. A new day fills the list again and keeps the choice.
 */
#include "features/chapters/modes/SwitchDifficultyScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "features/chapters/modes/SwitchDifficultyScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/TextKey.h"
#include "net/send/Roles.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

static std::string Text(const std::string& key, const std::vector<int32>& numbers = {}) {
  std::vector<std::string> args;
  for (int32 number : numbers) args.push_back(std::to_string(number));
  return GetUIText(key, args);
}

void SwitchDifficultyScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  // Must come before initDiffModeList, which ends by showing selectDifficulty.
  selectDifficulty = DifficultyItem::Present();
  initDiffModeList();
  BindClick(control->btnClose, On<&SwitchDifficultyScreen::GoBack>(this));
  BindClick(control->btnSwitch, On<&SwitchDifficultyScreen::onClickSwitch>(this));
  Listen(UIMsg::Difficulty_Switch, On<&SwitchDifficultyScreen::OnClose>(this));
  Listen(DayMsg::NewDay, On<&SwitchDifficultyScreen::initDiffModeList>(this));
}

void SwitchDifficultyScreen::initDiffModeList() {
  int32 i = 0;
  // Modes are dealt out from minDiff and begin again after maxDiff. With limits of 1 and 3, four
  // buttons would get 1, 2, 3 and 1.
  for (auto& item : control->btnDifficultyList)
    item->Init(minDiff + i++ % (maxDiff - minDiff + 1), On<&SwitchDifficultyScreen::onSelectDiffMode>(this));
  // Forced because the mode equals selectDifficulty, and the details would otherwise be left as
  // they are.
  selectDiffMode(selectDifficulty, true);  // a new day leaves the player his choice
}

void SwitchDifficultyScreen::selectDiffMode(int32 mode, bool force) {
  // ShowDetails stores the new mode in selectDifficulty, so it must run before the loop that
  // lights the chosen entry.
  if (mode != selectDifficulty || force) ShowDetails(mode);
  for (auto& item : control->btnDifficultyList) item->UpdateSelectedDiffmode(selectDifficulty);
}

void SwitchDifficultyScreen::ShowDetails(int32 mode) {
  selectDifficulty = mode;
  control->lbCurDiffName->SetText(Text(TextKey(static_cast<Proto::Com::RoleDifficultyMode>(mode))));
  auto row = DataManager::Instance()->GetHardmodeExlevelById(mode);
  if (!row) return;
  const int32 topLevel = Store()->RoleBaseInfo->top_level();
  const bool hasRange = row->exlevel_max() > 0, isPresent = mode == DifficultyItem::Present();
  // Only the lower end bars the way: with a minimum of 60, level 59 is refused, while 60 and any
  // higher level may switch.
  canSwitch = topLevel >= row->exlevel_min();
  control->lbMonsterDesc->SetText(Text(row->hardmode_desc()));
  control->lbCurDiffLevel->SetText(
      hasRange ? Text("DiffMode_LevelArea", {std::max(row->exlevel_min(), 1), row->exlevel_max()}) : "");
  control->lbFightLevel->SetText(row->battle_level() > 1 ? Text("DiffMode_BattleLevel", {row->battle_level()}) : "");
  control->lbDropDesc->SetText(
      hasRange ? Text("DiffMode_DropEquipLevel", {std::max(row->equiplevel_min(), 1), row->equiplevel_max()})
               : Text("DiffMode_NormalDropEquip"));
  const int32 most = hasRange ? row->exlevel_max() : row->equiplevel_max();  // as the page says
  // With a range of 60 to 80, level 50 gets tip 3, level 85 tip 1 and level 70 tip 2. Without a
  // range the highest equipment level takes the place of 80.
  control->lbTipsDesc->SetText(Text(!canSwitch        ? "DiffMode_HardTips3"
                                    : topLevel > most ? "DiffMode_HardTips1"
                                                      : "DiffMode_HardTips2"));
  Show(control->goCurDiffSign, isPresent);
  // The button is hidden only for the present difficulty. It stays for one that is still barred,
  // where a click names the level needed.
  Show(control->btnSwitch, !isPresent);
  MarkMain(control->btnSwitch, canSwitch);
  control->spCurDiffIcon->spriteName = row->hardmode_icon();
  if (!row->hardmode_pic().empty())
    CommonUtil::LoadSprite("Prefab/Texture/$DiffModeBg/" + row->hardmode_pic(), control->sp2dCurDiffBg);
}

void SwitchDifficultyScreen::onClickSwitch() {
  if (selectDifficulty == DifficultyItem::Present()) return SoundManager::PlayUISound(UISoundID::NoClick);
  auto row = DataManager::Instance()->GetHardmodeExlevelById(selectDifficulty);
  // The row is looked up only for this tip; if it is missing, the level is given as 0.
  if (!canSwitch) return Tip("DiffMode_SwtichNeedExLevel", {std::to_string(row ? row->exlevel_min() : 0)});
  CClientSendMessage::SendSwitchDifficultyReq(static_cast<Proto::Com::RoleDifficultyMode>(selectDifficulty));
  Click();
}

void SwitchDifficultyScreen::OnClose() {
  // Read before the base closes the screen, so that a repeated OnClose doesn't show the difficulty
  // again.
  const bool isFirst = !IsClosed();
  ScreenBase::OnClose();
  if (isFirst) GameUIRoots::ShowCurHardMode();
}

SCREEN(SwitchDifficultyScreen);
