/*
 * Shows what an NPC says, one line per click, and the way out after the last. The NPC comes from
 * curNpcInfo in the store, which has to be set before the page opens. OnLoadSuccess picks the talk
 * and UpdateTalkData shows its first line through the same method that answers the clicks. OnClose
 * lets the city come back and tells the scene that the talk is over.
 */
#include "features/city/NPCFuncScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/unit/UnitNpcInfo.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_talk.pb.h"
#include "features/city/NPCFuncControl.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"

void NPCFuncScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto store = Store();
  npcInfo = store->curNpcInfo;
  BindClick(control->btnClose, On<&NPCFuncScreen::OnClickBtnClose>(this));
  BindClick(control->btnTalkNext, On<&NPCFuncScreen::OnClickTalkNext>(this));
  // Held as long as the page is open; OnClose lets go of it.
  city_ = true;
  StandBelow();
  if (!npcInfo) return;
  // The first talk needs both an unknown NPC and words for it. An NPC without such words gets the
  // usual talk and isn't recorded as met here.
  const bool isFirst = !store->AlreadyKnownNPC(npcInfo->property_id) && !npcInfo->FirstTalkData.empty();
  UpdateTalkData(isFirst ? npcInfo->FirstTalkData : npcInfo->TalkData);
  if (isFirst) store->MeetNPC(npcInfo->property_id);
}

void NPCFuncScreen::StandBelow() {
  constexpr int32 kHeight = 650;
  auto area = control->NPCTalkScreenGO->GetOrAdd<Widget>();
  area->SetAnchor(control->fitFullScreenWidget->object);
  // The top edge stands 650 units above the bottom of the full screen widget.
  area->topAnchor.relative = 0;
  area->topAnchor.absolute = kHeight;
}

void NPCFuncScreen::InitLanguage() { SetTxt(control->lbBtnBack, GetUIText("uiNPCChatQuit")); }

void NPCFuncScreen::UpdateTalkData(const std::vector<Ptr<Data::Talk>>& talk) {
  const bool hasWords = !talk.empty();
  SetTxt(control->lbNPCName, npcInfo->Name());
  SetTxt(control->lbNPCJob, npcInfo->TitleName);
  Show(control->btnClose, !hasWords);
  Show(control->btnTalkNext, hasWords);
  Show(control->goTalkNext, hasWords);
  lstTalk = talk;
  stringIndex = 0;
  // With an empty talk this returns at once, and the close button shown above stays.
  OnClickTalkNext();
}

void NPCFuncScreen::OnClickTalkNext() {
  constexpr float kShortest = 380, kLongest = 740, kBeside = 10;
  if (stringIndex >= lstTalk.size()) return;
  auto words = control->lbTalkContent;
  SetTxt(words, GetUIText(lstTalk[stringIndex++]->talk_content()));
  const float width = words->object->localScale.x * static_cast<float>(words->Width());
  // Text 500 wide gives 500 * 0.5 + 10 = 260 to each side of the middle. Short text gives at least
  // 200, long text at most 380.
  const int32 half = ToInt(Maths::Clamp(width, kShortest, kLongest) * 0.5f + kBeside);
  control->spLeftLine->leftAnchor.relative = control->spRightLine->rightAnchor.relative = 0.5f;
  control->spLeftLine->leftAnchor.absolute = -half;
  control->spRightLine->rightAnchor.absolute = half;
  for (auto& line : {control->spLeftLine, control->spRightLine}) line->UpdateAnchors();
  // A talk of one line gets here while the page opens, so it can be closed right away.
  if (stringIndex < lstTalk.size()) return;
  Show(control->goTalkNext, false);
  Show(control->btnTalkNext, false);
  Show(control->btnClose, true);
}

void NPCFuncScreen::ShowNpcTalkUI(bool bShow) {
  control->lbNPCName->object->SetActive(bShow);
  control->lbTalkContent->object->Parent()->SetActive(bShow);
}

void NPCFuncScreen::OnClickBtnClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  SoundManager::StopPlotSound();
  OnClose();
}

void NPCFuncScreen::OnClose() {
  // A second call must not send the message to the scene again.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  city_ = false;
  GameUIRoots::ClearNpcTalkCameraMsg();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ToSceneEditor, 0, std::string("CloseNpcTalk"));
}

SCREEN(NPCFuncScreen);
