/*
 * Runs a talk row by row. TriggerPlot sets up the layout, background, names and effects of a row
 * and moves its box in; Speak then brings voice, shake and words, and OnAllWords the button that
 * leads on. EndPlot, or Choose after a choice, gives PlotManager the number of the next row or the
 * end of the talk. row_ and layout_ belong to the present row, and callbacks of loading pictures
 * compare row_ with the row they began with, so that late ones do nothing.
 */
#include "story/PlotDialogScreen.h"

#include <set>

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_PlotDialog.pb.h"
#include "data/data_PlotDialogItem.pb.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "fx/EffectManager.h"
#include "lang/Text.h"
#include "net/send/Items.h"
#include "net/send/Roles.h"
#include "player/input/CustomInputManager.h"
#include "story/PlotDialogControl.h"
#include "story/PlotManager.h"
#include "story/PlotRow.h"
#include "story/SensibilityEventManager.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/widgets/FitDisplay.h"

// Turns "2|0|1" into 2, 0 and 1.
static std::vector<int32> Numbers(const std::string& list) {
  std::vector<int32> numbers;
  for (auto& part : Split(list, '|')) numbers.push_back(Ex::ParseInt(part));
  return numbers;
}
// The lists of a row go by the same index but may differ in length; what lies past the end counts
// as otherwise.
template <class T>
static T At(const std::vector<T>& list, size_t i, T otherwise = {}) {
  return i < list.size() ? list[i] : otherwise;
}
static PlotType TypeOf(const Data::PlotDialog& row) { return static_cast<PlotType>(row.dialog_type()); }

// ---- Life

void PlotDialogScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  if (!PlotManager::IsPlotting) return OnClose();  // it has ended meanwhile
  for (auto& layout : control->pdContorls) Show(layout, false);
  auto bind = [](Handle<Button> button, Action<Handle<SceneObject>> action) {
    EventListener::Of(button->object)->onClick.Set(std::move(action));
  };
  bind(control->BtnSpeed, On<&PlotDialogScreen::OnSpeed>(this));
  bind(control->BtnNext, On<&PlotDialogScreen::OnNext>(this));
  bind(control->BtnSkip, On<&PlotDialogScreen::OnSkip>(this));
  Listen(UIMsg::PlotDialog_GetItemRes, On<&PlotDialogScreen::OnItem>(this));
  PushAction();
  StartRoutine(Begin());
}

Routine PlotDialogScreen::Begin() {
  HideOthers(true);
  while (GameUIRoots::GetUI("$LoadingScreen/LoadingScreen.prefab")) AWAIT(NextFrame());
  // Asked for after the wait, during which the talk may have ended.
  if (auto row = PlotManager::CurPlot()) TriggerPlot(row);
}

void PlotDialogScreen::InitLanguage() { control->lbBtnSkip->SetText(GetUIText("uiCommonSkip")); }

void PlotDialogScreen::HideOthers(bool hide) { buttons_ = city_ = hide; }

void PlotDialogScreen::OnClose() {
  if (!IsClosed()) PlotManager::IsPlotting = false;  // closed by another scene
  time_ = false;
  // Keys are popped and the scene restored on the first closing; a second call would take entries
  // off the stacks that aren't this screen's.
  if (!IsClosed() && control) {
    SoundManager::StopPlotSound();
    GameUIRoots::UsePostProcessingBloom(false);
    UseSceneCamera(true);
    HideOthers(false);
    PopActionBtn();
  }
  ScreenBase::OnClose();
}

void PlotDialogScreen::CloseToCity() {
  // A talk cut off here still gives what its later rows hold, unless it is ending already.
  if (row_ && !isEnding_) TakeRest();
  PlotManager::EndPlot(PlotType::PlotBase);  // whoever has begun the talk gives the hero free
}

// ---- Keys

static constexpr const char* kLayer = "PlotBaes_RootPanel";

// The keys depend on whether the row has choices, so TriggerPlot pops and pushes this layer again
// when that changes.
void PlotDialogScreen::PushAction() {
  auto input = CustomInputManager::Instance();
  auto press = [this](std::vector<Handle<Button>> buttons) {  // the first that is there
    return Action<>(this, [buttons] {
      // Looked up at the moment of the press, because the buttons come and go while a row runs.
      for (auto& button : buttons)
        if (button->object->ActiveInHierarchy()) return EventListener::Of(button->object)->onClick(button->object);
    });
  };
  CustomInputManager::Actions actions = {{InputEventId::Menu, press({control->BtnSkip, control->BtnNext})}};
  if (!HasChoices())  // a gamepad's A chooses there
    actions[InputEventId::Submit] = press({control->BtnSpeed, control->BtnNext});
  input->PushAction(kLayer, actions);
  input->PushActionUp(kLayer, {});
  input->PushCBtn(kLayer);
}

void PlotDialogScreen::PopActionBtn() {
  // Must undo the same three pushes that PushAction makes, under the same name.
  auto input = CustomInputManager::Instance();
  input->PopCBtnStack(kLayer);
  input->PopActionStack(kLayer);
  input->PopActionUpStack(kLayer);
}

// ---- A row

void PlotDialogScreen::TriggerPlot(Ptr<Data::PlotDialog> row) {
  time_ = row->bstopgame();
  row_ = row;
  // Typing, flashes, shakes and waits run on control, so this ends what the last row has left.
  // Begin runs on the screen itself and isn't touched when it calls this method.
  control->StopAllRoutines();
  isEnding_ = false;
  // Kept before choices_ is cleared; ShowChoices may fill it again below, and the comparison then
  // decides about the keys.
  const bool hadChoices = HasChoices();
  choices_.clear();
  GameUIRoots::UsePostProcessingBloom(false);
  ChooseLayout();
  ShowBackground();
  if (TypeOf(*row) == PlotType::PlotModel)
    ShowModelNames();
  else
    ShowSpeakers();
  if (HasChoices() != hadChoices) PopActionBtn(), PushAction();
  layout_->LbDialog->color = PlotRow::ColorOf(row->dialog_color());
  layout_->LbDialog->SetFontSize(row->dialog_size());
  // A speed below 1 shows the whole line at once. Otherwise the label starts empty and Type fills
  // it.
  layout_->LbDialog->SetText(row->dialog_speed() < 1 ? PlotRow::LineOf(*row) : "");
  enum ScreenEffect : int32 { White = 1, Red };
  const int32 effect = Ex::ParseInt(row->screeneff());
  if (effect == White || effect == Red) control->StartRoutine(Flash(effect == Red ? Color::red : Color::white));
  if (!row->bgm().empty()) SoundManager::PlayAnyBGM(Ex::ParseInt(row->bgm()), true);
  // A next_dialog of 0 marks the last row.
  Show(layout_->goArrow, row->next_dialog() != 0);
  ChangeFavour();
  // Both are hidden before Speak, which may run at once and show one of them again.
  Show(control->BtnNext, false);
  Show(control->BtnSpeed, false);
  if (auto box = layout_->GoAppear) {
    Show(box, true);
    // The box may still stand where the last row's movement left it, so place and opacity are set
    // anew before it comes in.
    box->localPosition = {};
    SetAlpha(box, 1);
    PlotRow::Move(box, row->appear_type(), true, On<&PlotDialogScreen::Speak>(this));
  } else {
    Speak();
  }
  constexpr int32 kAutoFight = 2;
  // Skipped at the very end, because OnSkip does nothing without a layout and TakeRest needs row_.
  if (AppGlobal::iAutoFightStage == kAutoFight) OnSkip();
}

void PlotDialogScreen::ChooseLayout() {
  constexpr int32 kLastWithEntrance = 3;
  const int32 type = row_->dialog_type();
  // The entrance plays when a row of kind 3 or lower follows one of a higher kind: from 5 to 2 it
  // does, from 1 to 2 it doesn't.
  const bool isNew = type <= kLastWithEntrance && layoutType_ > kLastWithEntrance;
  layoutType_ = type;
  // The kind must be an index of pdContorls; at() throws for others.
  layout_ = control->pdContorls.at(static_cast<size_t>(type));
  ShowOnly(control->pdContorls, type);
  for (auto& tween : layout_->ExitTweens)  // of the talk before
    if (tween->Progress() > 0) {
      tween->ResetToBeginning();
      tween->SetEnabled(false);
    }
  Show(control->BtnSkip, !row_->bforce());
  Show(control->Mask, row_->bshowmask());
  // No entry has the index -1, so this hides the whole list. The row then shows the places that it
  // uses.
  ShowOnly(layout_->SpHead, -1);
  ShowOnly(layout_->NameLbls, -1);
  ShowOnly(layout_->BtnChoices, -1);
  Show(layout_->SpGetItem, false);
  isEntering_ = isNew && !layout_->EnterTweens.empty();
  if (!isEntering_) return;
  for (auto& border : layout_->Borders) Show(border, true);
  for (auto& tween : layout_->EnterTweens) tween->PlayForward();
  // The first tween tells when the entrance is over; until then OnNext ignores clicks.
  layout_->EnterTweens[0]->onFinished.Set([self = Handle(this)] {
    if (self) self->isEntering_ = false;
  });
}

void PlotDialogScreen::ShowSpeakers() {
  const auto pictures = Split(row_->head_sprite(), '|');
  const auto places = Numbers(row_->head_pos()), effects = Numbers(row_->head_eff());
  const auto scales = Split(row_->head_size(), '|');
  // Pictures, places, effects and scales share the index i. An empty picture is passed over but
  // keeps its position, so "a||b" with the places "0|1|2" puts b at place 2.
  for (size_t i = 0; i < pictures.size(); i++)
    if (!pictures[i].empty() && i < places.size())
      LoadHead(static_cast<size_t>(places[i]), PlotRow::OfHero(pictures[i]), At(effects, i),
               Ex::ParseFloat(At(scales, i), 1));
  ShowNames(Split(row_->head_name(), '|'), places);
  const bool isSelf = TypeOf(*row_) == PlotType::PlotSelf;
  if (layout_->GoSelfBg) {
    Show(layout_->GoNormalBg, !isSelf);
    Show(layout_->GoSelfBg, isSelf);
  }
  switch (TypeOf(*row_)) {
    case PlotType::PlotChoice: return ShowChoices();
    case PlotType::PlotGetItem: return AskForItem(Ex::ParseInt(row_->param1()));
    case PlotType::PlotShowSite: return ShowSite();
    default: return;
  }
}

// A name without a colour keeps the one of its place.
void PlotDialogScreen::ShowNames(const std::vector<std::string>& names, const std::vector<int32>& places) {
  const auto colors = Split(row_->name_color(), '|');
  for (size_t i = 0; i < names.size() && i < places.size(); i++) {
    // A negative place turns into a huge size_t and fails the range check, just like one past the
    // end.
    const auto place = static_cast<size_t>(places[i]);
    if (names[i].empty() || place >= layout_->NameLbls.size()) continue;
    auto& label = *layout_->NameLbls[place];
    label.SetText(GetUIText(PlotRow::OfHero(names[i])));
    label.object->SetActive(true);
    if (i < colors.size()) label.color = PlotRow::ColorOf(colors[i], Color::white);
  }
}

void PlotDialogScreen::LoadHead(size_t place, const std::string& picture, int32 effect, float scale) {
  if (place >= layout_->SpHead.size()) return;
  auto head = layout_->SpHead[place];
  // The head is shown, and its effect started, when the picture has arrived, so that the last
  // speaker's picture isn't seen in its place.
  CommonUtil::LoadSprite(picture, head, Action<>(this, [this, place, effect, scale, head, shown = row_] {
                           if (row_ != shown || !head) return;
                           Show(head, true);
                           const auto kind = static_cast<PlotHeadEffType>(effect);
                           if (auto effects = At(layout_->HeadEffContorl, place)) effects->Play(kind);
                           if (kind == PlotHeadEffType::BossType) control->StartRoutine(ShakeForBoss());
                           if (kind == PlotHeadEffType::DeathType) GameUIRoots::UsePostProcessingBloom(true);
                           control->StartRoutine(FitHead(place, scale));
                         }));
}

// A negative scale turns the picture round; it is always of the same size.
Routine PlotDialogScreen::FitHead(size_t place, float scale) {
  constexpr float kSize = 0.625f;
  AWAIT(NextFrame());
  auto& head = *layout_->SpHead[place];
  head.MakePixelPerfect();
  // Counted from the picture's natural size, so a second call doesn't shrink it further: 800 by
  // 1000 becomes 500 by 625.
  head.SetSize(ToInt(static_cast<float>(head.Width()) * kSize), ToInt(static_cast<float>(head.Height()) * kSize));
  // Just the sign of the scale is used: -2 turns a localScale.x of 1 into -1.
  head.object->localScale.x = std::copysign(head.object->localScale.x, scale);
}

void PlotDialogScreen::SetHeadAndName(const std::string& picture, const std::string& name) {
  if (!layout_) return;
  if (!picture.empty()) {
    // Place 0 takes the first effect and the first scale of the present row, whatever place the
    // row itself names.
    const int32 effect = At(Numbers(row_->head_eff()), 0);
    LoadHead(0, picture, effect, Ex::ParseFloat(Split(row_->head_size(), '|')[0], 1));
  }
  ShowOnly(layout_->NameLbls, 0);
  if (!layout_->NameLbls.empty()) layout_->NameLbls[0]->SetText(GetUIText(name));
}

// Those whose figures stand in the scene: only names, with lines beside them.
void PlotDialogScreen::ShowModelNames() {
  // The names are parted by commas here, while the other kinds of rows use '|'.
  const auto names = Split(row_->head_name(), ',');
  const bool areTwo = names.size() == 2 && !names[1].empty();
  // ShowNames sets a colour only where the row has one, so the colours of the row before are wiped
  // first.
  for (auto& label : layout_->NameLbls) label->color = Color::white;
  ShowNames(names, {0, 1});
  Show(layout_->GoNormalBg, areTwo);
  Show(layout_->GoSelfBg, !areTwo);
  const std::string& param = row_->param1();
  // param1 has two meanings here: "Yes;5|No;6" offers two choices, while "12" asks for item 12.
  // TakeRest makes the same distinction, and the two must agree.
  if (param.find_first_of("|;") != std::string::npos)
    ShowChoices();
  else if (!param.empty())
    AskForItem(Ex::ParseInt(param));
  constexpr float kShortest = 380, kLongest = 740, kGap = 10;
  const auto& label = *layout_->LbDialog;
  const float width = static_cast<float>(label.Width()) * label.object->localScale.x;
  // Half the width of the text plus a gap, within bounds: 500 gives 260, 200 is raised to 380 and
  // gives 200, 900 is cut to 740 and gives 380.
  const int32 half = ToInt(Maths::Clamp(width, kShortest, kLongest) / 2 + kGap);
  auto tie = [half](Handle<Sprite> line, bool left, bool right) {
    if (!line) return;
    auto& widget = *line;
    // The anchor 0.5 is the middle of the target, so the offsets count from its centre to both
    // sides.
    if (left) widget.leftAnchor = {widget.leftAnchor.target, 0.5f, -half};
    if (right) widget.rightAnchor = {widget.rightAnchor.target, 0.5f, half};
    widget.UpdateAnchors();
  };
  if (areTwo) {
    tie(layout_->spLeftLine, true, false);
    tie(layout_->spRightLine, false, true);
  } else {
    tie(layout_->spNomeTitleLine, true, true);
  }
}

void PlotDialogScreen::ShowBackground() {
  if (row_->bg_sprite().empty()) return UseSceneCamera(true);
  const auto change = static_cast<PlotBgChangeType>(Ex::ParseInt(row_->bg_change_type()));
  control->PlotBg->ChangeScreenBg(row_->bg_sprite(), change, Action<>(this, [this, shown = row_] {
                                    // The scene stays visible until the picture is there, so there
                                    // is no empty moment between them.
                                    if (row_ == shown) UseSceneCamera(false);
                                  }));
}

void PlotDialogScreen::UseSceneCamera(bool use) {
  GameUIRoots::SetPlotDialogUseMCamera(use);
  Show(control->PlotBg, !use);
}

void PlotDialogScreen::ShowSite() {
  auto site = layout_->GoAppear;
  if (!site) return;
  auto write = [site](const char* child, const std::string& key) {
    auto object = site->FindBelow(child);
    if (auto label = object ? object->Get<Label>() : nullptr) label->SetText(GetUIText(key));
  };
  write("LevelName", row_->param1());
  write("SiteName", row_->param2());
  for (auto& tween : layout_->EnterTweens) tween->PlayForward();
}

// How the people of the story feel changes once for each row.
void PlotDialogScreen::ChangeFavour() {
  if (row_->sensibility_id() < 1) return;
  auto people = SensibilityEventManager::Instance();
  // Row 1205 leaves the sign "plotSensibility1205" with the value "1". Hearing the row again, or
  // passing it in TakeRest, then changes nothing.
  const std::string sign = "plotSensibility" + std::to_string(row_->id());
  if (people->GetEventSign(sign) == "1") return;
  people->SensibilityChange(row_->sensibility_id(), "", true);
  people->SaveEventSign(sign, "1");
}

// ---- Gifts

void PlotDialogScreen::AskForItem(int32 id) {
  // Here the item is just asked for; the card comes with the message that OnItem listens to.
  if (DataManager::Instance()->GetPlotDialogItemById(id)) CClientSendMessage::PlotDialogGetItem(id);
}

void PlotDialogScreen::OnItem(const Message<UIMsg>& message) {
  auto item = DataManager::Instance()->GetPlotDialogItemById(message.data.Or(0));
  if (!item) return;
  // Stays set until EndPlot closes the card, and makes OnAllWords wait before it offers the next
  // row.
  isGettingItem_ = true;
  control->PlotItem->ShowGetItem(GetUIText(item->item_name()), GetUIText(item->item_desc()), item->item_sprite(),
                                 item->item_count());
}

// Handed over in front of everybody, in place of the card.
void PlotDialogScreen::PlayGetItem() {
  auto gift = DataManager::Instance()->GetPlotDialogItemById(Ex::ParseInt(row_->param1()));
  auto picture = layout_->SpGetItem;
  if (!gift || !picture) return;
  GameUIRoots::UsePostProcessingBloom(true);
  CommonUtil::LoadSprite(gift->item_sprite(), picture, Action<>(this, [this, gift, picture, shown = row_] {
                           if (row_ != shown) return;
                           Show(picture, true);
                           if (auto animator = picture->Get<Animator>()) animator->Play(gift->anim_name(), 0);
                           SoundManager::PlaySound(gift->sound_id());
                           control->StartRoutine(TakeItem(gift));
                           auto people = SensibilityEventManager::Instance();
                           // The scene of the gift plays whenever the row is shown, but the sign
                           // lets the item itself be asked for once.
                           const std::string sign = "plotItem" + std::to_string(row_->id());
                           if (people->GetEventSign(sign) == "1") return;
                           CClientSendMessage::SendItemGetItem(gift->item_id(), Ex::ParseInt(row_->param2()));
                           people->SaveEventSign(sign, "1");
                         }));
}

// Whoever stands on the side to which it flies.
Routine PlotDialogScreen::TakeItem(Ptr<Data::PlotDialogItem> gift) {
  AWAIT(RealSeconds(2));
  const std::string& way = gift->anim_name();
  // The name of the animation tells who receives it: with "Left" in it place 0, with "Right" place
  // 1, otherwise place 2.
  const size_t place = way.find("Left") != way.npos ? 0 : way.find("Right") != way.npos ? 1 : 2;
  if (auto head = At(layout_->HeadEffContorl, place)) head->PlayGetItem();
  EffectManager::Instance()->PlayEffectTransform(layout_->SpGetItem->object, gift->effect_id(), {}, -1, true);
}

// ---- Words

void PlotDialogScreen::Speak() {
  // The box may finish its entrance after a choice or the end of the row; its words aren't wanted
  // then.
  if (isEnding_) return;
  if (row_->dialog_sound().empty())
    SoundManager::StopPlotSound();
  else
    SoundManager::PlayPlotSound(Ex::ParseInt(row_->dialog_sound()));
  ShakeAsRowSays();
  // TriggerPlot has already set the whole line.
  if (row_->dialog_speed() < 1) return OnAllWords();
  Show(control->BtnSpeed, !HasChoices());
  // Kept so that OnSpeed can stop the typing and leave the other routines of the row running.
  typing_ = control->StartRoutine(Type());
}

Routine PlotDialogScreen::Type() {
  // The row gives milliseconds: 50 becomes 0.05 s.
  AWAIT(PlotRow::Type(layout_->LbDialog, PlotRow::LineOf(*row_), static_cast<float>(row_->dialog_speed()) / 1000));
  OnAllWords();
}

void PlotDialogScreen::OnAllWords() {
  Show(control->BtnSpeed, false);
  // There is no button to go on with: a choice leads further.
  if (HasChoices()) return;
  const bool waits =
      isGettingItem_ || TypeOf(*row_) == PlotType::PlotGetItem || TypeOf(*row_) == PlotType::PlotShowSite;
  // A gift or the name of a place gets one second to be seen before a click can lead on.
  control->StartRoutine(ShowNext(waits ? 1 : 0));
}

Routine PlotDialogScreen::ShowNext(float seconds) {
  if (seconds > 0) AWAIT(RealSeconds(seconds));
  Show(control->BtnNext, true);
}

void PlotDialogScreen::OnSpeed() {
  // Must stop before the full line is set, or the typing would write over it and call OnAllWords a
  // second time.
  control->StopRoutine(typing_);
  layout_->LbDialog->SetText(PlotRow::LineOf(*row_));
  OnAllWords();
}

// A double click doesn't pass over a row that nobody has read.
void PlotDialogScreen::OnNext() {
  constexpr double kPause = 0.1;
  // Real time, because a row may stop the game. A click less than 0.1 s after the last accepted
  // one is dropped and doesn't prolong the pause.
  const double now = Time::RealtimeSinceStartup();
  if (now < nextFrom_) return;
  nextFrom_ = now + kPause;
  if (isEntering_ || isEnding_) return;
  SoundManager::PlayUISound(UISoundID::DialogClick);
  Show(control->BtnNext, false);
  EndPlot(false);
}

void PlotDialogScreen::OnSkip() {
  if (!layout_) return;  // nothing is said yet
  SoundManager::PlayUISound(UISoundID::DialogSkip);
  SoundManager::StopPlotSound();
  // Comes before EndPlot, which may end the talk at once.
  TakeRest();
  EndPlot(true);
}

// Whoever doesn't hear the rest gets what it gives all the same.
void PlotDialogScreen::TakeRest() {
  // row_ itself walks along the chain, because ChangeFavour reads it, and is put back at the end
  // for EndPlot. The row on the screen isn't gone through again.
  const auto shown = row_;
  std::set<int32> heard = {shown->id()};
  // Ends at a number without a row, or at a row met before: 5, 6, 7, 6 stops at the second 6. It
  // follows next_dialog alone, not the ways that choices lead.
  while ((row_ = DataManager::Instance()->GetPlotDialogById(row_->next_dialog())) && heard.insert(row_->id()).second) {
    ChangeFavour();
    const std::string& param = row_->param1();
    const bool isChoice = param.find_first_of("|;") != std::string::npos;  // those with figures may have either
    if (TypeOf(*row_) == PlotType::PlotGetItem || (TypeOf(*row_) == PlotType::PlotModel && !param.empty() && !isChoice))
      if (auto gift = DataManager::Instance()->GetPlotDialogItemById(Ex::ParseInt(param)))
        CClientSendMessage::PlotDialogGetItem(
            gift->id(), [gift] { UISuspendTextMgr::PushItemGetTipText(gift->item_id(), gift->item_count()); });
  }
  row_ = shown;
}

void PlotDialogScreen::EndPlot(bool forceEnd) {
  // A skip still gets through while the row is moving out or a choice is waiting.
  if (isEnding_ && !forceEnd) return;
  isEnding_ = true;
  if (std::exchange(isGettingItem_, false)) control->PlotItem->CloseGetItem();
  const int32 next = forceEnd ? 0 : row_->next_dialog();
  auto box = layout_->GoAppear;
  if (forceEnd) control->StopAllRoutines();  // a choice would lead on
  // The box's movement carries a callback, Speak or the next row, so it is stopped as well.
  if (forceEnd && box) PlotRow::Stop(box);
  if (next != 0) {
    // Holds nothing but the number, so it doesn't depend on the screen or on row_ when the box has
    // moved out.
    auto go = [next] { PlotManager::TriggerNextPlot(next); };
    if (!box) return go();
    if (row_->disappear_type() == 0) Show(box, false);
    return PlotRow::Move(box, row_->disappear_type(), false, go);
  }
  ShowOnly(layout_->NameLbls, -1);
  Show(control->BtnSkip, false);
  // The kind is read now, while row_ is still the last row; the callback may run much later.
  auto end = [type = TypeOf(*row_)] { PlotManager::EndPlot(type); };
  if (layout_->ExitTweens.empty()) return end();
  // The first tween decides when the talk is over, and it has its callback before it starts.
  layout_->ExitTweens[0]->onFinished.Set(end);
  for (auto& tween : layout_->ExitTweens) tween->PlayForward();
}

// ---- Choices: "words;sound;sign;its value|...", and the rows that they lead to

void PlotDialogScreen::ShowChoices() {
  choices_ = Split(row_->param1(), '|');
  // Choices beyond the number of buttons are dropped: five on four buttons leave the first four.
  choices_.resize(std::min(choices_.size(), layout_->BtnChoices.size()));
  for (size_t i = 0; i < choices_.size(); i++) {
    auto button = layout_->BtnChoices[i]->object;
    button->SetActive(true);
    if (auto label = button->GetBelow<Label>()) label->SetText(GetUIText(Split(choices_[i], ';')[0]));
    // onPress reports pressing and letting go; just the pressing chooses.
    EventListener::Of(button)->onPress.Set({this, [this, i](Handle<SceneObject>, bool pressed) {
                                              if (pressed) OnChoice(i);
                                            }});
  }
  // Above the heads of those who talk, on each display: the words belong to its lower edge.
  constexpr float kAboveHeads = 185;
  if (auto fit = control->object->Get<FitDisplay>()) fit->Update();  // a talk may begin with them
  auto grid = layout_->BtnChoicesGrid;
  // The layout's parent stands at a height that depends on the display. Taking it away keeps the
  // grid at the same height: with the parent at -360 it gets 185 + 360 = 545.
  grid->object->localPosition.y = kAboveHeads - layout_->object->Parent()->localPosition.y;
  grid->Reposition();
}

void PlotDialogScreen::OnChoice(size_t i) {
  // The first choice counts. The flag also holds off OnNext and a Speak that comes late.
  if (std::exchange(isEnding_, true)) return;
  // "Yes;12;met;1" plays sound 12 and saves the sign "met" as "1". What follows the words may be
  // left out; a sign needs its value with it.
  const auto choice = Split(choices_.at(i), ';');
  if (choice.size() > 1) SoundManager::PlaySound(Ex::ParseInt(choice[1]));
  if (choice.size() > 3) SensibilityEventManager::Instance()->SaveEventSign(choice[2], choice[3]);
  // param2 goes by the same index: with "20|30" the second choice leads to row 30. A choice
  // without an entry leads to 0.
  const int32 next = At(Numbers(row_->param2()), i);
  control->StartRoutine(Choose(next, TypeOf(*row_) == PlotType::PlotModel ? 0 : 1));
}

Routine PlotDialogScreen::Choose(int32 next, float seconds) {
  if (seconds > 0) AWAIT(RealSeconds(seconds));
  PlotManager::TriggerNextPlot(next);
}

// ---- Shakes and flashes

// Shakes what the row names: "target,way,seconds,extent,frequency".
void PlotDialogScreen::ShakeAsRowSays() {
  constexpr Vector3 kWays[] = {{}, {0, -1, 0}, {1, 0, 0}, {-1, 1, 0}, {1, 1, 0}, {1, 0, 0}};
  constexpr size_t kRandom = 5, kBox = 3;
  const auto parts = Split(row_->shake(), ',');
  // "3,2,0.5,10,20" moves the box sideways by 10 units, 20 times a second for half a second, which
  // makes 10 steps of 0.05 s.
  if (parts.size() < 5) return;
  const auto place = static_cast<size_t>(Ex::ParseInt(parts[0])), way = static_cast<size_t>(Ex::ParseInt(parts[1]));
  const float seconds = Ex::ParseFloat(parts[2]), frequency = Ex::ParseFloat(parts[4]);
  // Way 0 means no shake, and a frequency of zero can't be turned into an interval.
  if (way == 0 || way >= std::size(kWays) || frequency <= 0) return;
  // The whole panel shakes unless the row names the box or a head that the layout has.
  auto target = mPanelRoot;
  if (place == kBox) target = layout_->LbDialog->object->Parent()->Parent();
  // The head's parent moves, so the head keeps its own position within it.
  if (place < kBox && place < layout_->SpHead.size()) target = layout_->SpHead[place]->object->Parent();
  control->StartRoutine(
      Shake(target, kWays[way] * Ex::ParseFloat(parts[3]), way == kRandom, 1 / frequency, ToInt(frequency * seconds)));
}

// Whenever it ends, the target is back in its place.
struct Shaken {
  Handle<SceneObject> target;
  ~Shaken() {
    if (target) target->localPosition = {};
  }
};

Routine PlotDialogScreen::Shake(Handle<SceneObject> target, Vector3 offset, bool isRandom, float interval,
                                int32 count) {
  // Lives as long as the routine, so the target also returns when the routine is stopped halfway.
  const Shaken shaken{target};
  for (int32 i = 0; i < count && target; i++) {
    AWAIT(RealSeconds(interval));
    // A random shake uses just the length of the offset: 10 units let both axes go from -10 to 10.
    // The other ways swing between the offset and its opposite.
    const float extent = offset.Length();
    target->localPosition = isRandom     ? Vector3{Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f), 0} * extent
                            : i % 2 == 0 ? offset
                                         : -offset;
  }
}

Routine PlotDialogScreen::ShakeForBoss() {
  AWAIT(RealSeconds(0.4f));
  // 20 steps of 0.02 s shake the panel for 0.4 s, after the boss has had 0.4 s to appear.
  AWAIT(Shake(mPanelRoot, {10, 0, 0}, true, 0.02f, 20));
}

Routine PlotDialogScreen::Flash(Color color) {
  auto flash = control->MaskEffectSprite;
  flash->color = color;
  Show(flash, true);
  if (auto tween = flash->Get<AlphaTween>()) {
    tween->ResetToBeginning();
    tween->PlayForward();
  }
  // The flash is taken away after one second, with or without a tween to fade it.
  AWAIT(RealSeconds(1));
  Show(flash, false);
}

SCREEN(PlotDialogScreen);
