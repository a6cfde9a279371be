/*
 * Runs two rings of cards on one screen: the badges, and the achievements that count for the badge
 * opened last. Refresh comes every 0.2 seconds and redraws the ring in view, which is told by
 * whether btnClose is active. The grades of the achievements the player has add up to points, and
 * a badge whose points equal its own grade can be claimed once. Opening a badge leads through
 * UpdateCurrProgress and Choose to GetcurrList, whose list UpdateAchievementItems lays on the
 * cards. Both rings share bHaveDrag, which tells a drag from a tap when the finger is lifted.
 */
#include "features/quests/achievements/AchievementScreen.h"

#include <limits>

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_achievement.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_achievement.pb.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "features/quests/achievements/AchievementScreenControl.h"
#include "net/send/Items.h"
#include "ui/Pictures.h"

namespace {

constexpr int32 kBadge = 0;  // kind of those rows
constexpr int32 kHiddenBadge = 5;
// The turn of the ring divided by this gives the number of cards it has moved on.
constexpr float kStep = 1.0f / 9;  // of the ring of achievements

bool IsGot(int32 id) {
  auto record = AchievementMangaer::GetAchievementInfoByid(id);
  return record && record->is_got();
}
// Badges are rows of the same table and have a subtype too, so they are taken out. Otherwise a
// badge could count towards its own points and get a card among its achievements.
std::vector<Ptr<Data::Achievement>> AchievementsOf(int32 group) {
  auto rows = DataManager::Instance()->GetAchievementsBySubType(group);
  std::erase_if(rows, [](auto& row) { return row->achtype() == kBadge; });
  return {rows.begin(), rows.end()};
}
// A row's grade is also its worth in points: achievements had with grades 1, 3 and 4 give 8.
int32 PointsOf(int32 group) {
  int32 points = 0;
  for (auto& row : AchievementsOf(group))
    if (IsGot(row->id())) points += row->achievementgrade();
  return points;
}
std::string Of(int32 part, int32 all) { return std::to_string(part) + "/" + std::to_string(all); }
// If nothing is needed the share is 0, which avoids a division by zero.
float Share(int32 part, int32 all) { return all > 0 ? static_cast<float>(part) / static_cast<float>(all) : 0; }

// Badge 1 fills picture 0. A badge of 0 would turn into the largest size_t and fail the range
// check, so it is skipped just like a badge without a picture.
void Fill(const std::vector<Handle<SpriteRenderer>>& pictures, int32 badge, float value) {
  const auto place = static_cast<size_t>(badge - 1);
  if (place < pictures.size() && pictures[place]) pictures[place]->PropertyBlock().SetFloat("OffsetUV_Y_1", value);
}

}  // namespace

void AchievementScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  // badges_ and shown_ get one entry per control and keep that size, so an index that fits the
  // controls fits them too.
  badges_.resize(c.GAGTypeControls.size());
  shown_.resize(c.GAGItemControls.size());
  SetTxt(c.TypesDes, GetUIText("AchTitle_type0_4_4"));
  for (size_t i = 0; i < badges_.size(); i++) {
    auto drag = c.GAGTypeControls[i]->DragItem;
    // The flag set here holds back UpdateAchievemenType during the drag and makes the release snap
    // the ring instead of opening a badge.
    drag->DragPanel = Action<Vector2>(this, [this](Vector2 delta) {
      control->TypesCScrollView->ItemsMoveTo(delta.x);
      bHaveDrag = true;
    });
    drag->PressPanel =
        Action<bool>(this, [this, id = static_cast<int32>(i) + 1](bool isPressed) { OnPressBadge(id, isPressed); });
  }
  for (size_t i = 0; i < shown_.size(); i++) {
    auto drag = c.GAGItemControls[i]->DragItem;
    drag->DragPanel = Action<Vector2>(this, [this](Vector2 delta) { OnDragPanel(delta.x); });
    drag->PressPanel = Action<bool>(this, [this, i](bool isPressed) { OnPressCard(static_cast<int32>(i), isPressed); });
  }
  // The sound and the action are copied into the handler, since the parameters of bind are gone by
  // the time of a click.
  auto bind = [this](Handle<SceneObject> button, UISoundID sound, auto act) {
    BindClick(button, {this, [sound, act] {
                         SoundManager::PlayUISound(sound);
                         act();
                       }});
  };
  auto& list = *c.mtControls;
  bind(c.btnClose, UISoundID::BtnBack, [this] { OnClose(); });
  bind(c.btnSwitch, UISoundID::BtnBack, [this] { ShowView(true); });
  bind(list.btnALLList, UISoundID::BtnNormalClick, [this] { ToggleList(!bListOpen); });
  bind(list.besideList, UISoundID::BtnNormalClick, [this] { ToggleList(false); });
  // The names of buttons and choices don't go together: the gold button lists everything, the
  // silver one what the player has (AcRare::Gold), the copper one what he hasn't (AcRare::Silver).
  // The labels set in UpdateCurrProgress follow the same order.
  bind(list.btnGoldList, UISoundID::BtnNormalClick, [this] { Choose(AcRare::ALL); });
  bind(list.btnSilveList, UISoundID::BtnNormalClick, [this] { Choose(AcRare::Gold); });
  bind(list.btnCopperList, UISoundID::BtnNormalClick, [this] { Choose(AcRare::Silver); });
  // This has to come first, as UpdateAchievemenType does nothing unless btnClose is active.
  ShowView(true);
  UpdateAchievemenType();
  c.InvokeRepeating(On<&AchievementScreen::Refresh>(this), 0, 0.2f);  // at first once the rings stand
}

// At most one of the two does any work: the first returns while btnClose is active, the second
// while it isn't.
void AchievementScreen::Refresh() {
  UpdateAchievementItems();
  UpdateAchievemenType();
}

// The state of btnClose doubles as the mark of which view is up, so it must change together with
// the two views.
void AchievementScreen::ShowView(bool isOfBadges) {
  auto& c = *control;
  Show(c.TypeScreen, isOfBadges);
  Show(c.ItemScreen, !isOfBadges);
  Show(c.btnClose, isOfBadges);
  Show(c.btnSwitch, !isOfBadges);
  Show(c.btnSystemHelper, isOfBadges);
  Show(c.TypesDes, isOfBadges);
  Show(c.TypesDesIcon1, isOfBadges);
  Show(c.lbCurrSingleProgess, !isOfBadges);
}

// ---- Badges

void AchievementScreen::ShowFifthBadge(bool on) {
  auto& c = *control;
  on ? c.TypesCScrollView->SwitchCircleToFive() : c.TypesCScrollView->SwitchCircleToFour();
  const int32 count = on ? kHiddenBadge : kHiddenBadge - 1;
  // currDataNum starts at 0, which is neither 4 nor 5, so the first call goes on. Later calls stop
  // here unless the number changes; otherwise each refresh would select a card again.
  if (std::exchange(currDataNum, count) == count) return;
  Show(c.GAGTypeControls.back(), on);
  c.TypesCScrollView->SetCardSelect(1);  // the fifth in front; of four the first
}

void AchievementScreen::UpdateAchievemenType() {
  auto& c = *control;
  if (!c.btnClose->ActiveSelf() || bHaveDrag) return;
  for (size_t i = 0; i < badges_.size(); i++) {
    const int32 id = static_cast<int32>(i) + 1;
    auto row = DataManager::Instance()->GetAchievementsById(id);
    if (!row) continue;
    auto& card = *c.GAGTypeControls[i];
    // For a badge, achnumber is the id of the achievement that brings it onto the ring; 0 means
    // that it is there from the start.
    if (row->achnumber() != 0)
      ShowFifthBadge(IsGot(row->achnumber()));
    else
      Show(c.GAGTypeControls[i], true);
    const int32 points = PointsOf(row->subtype()), needed = row->achievementgrade();
    // OnPressBadge relies on this flag alone to decide between claiming and opening. With 40
    // points needed, 39 leave it off and 40 set it, until the player has the badge.
    badges_[i].isSpecial = points == needed && !IsGot(id);
    SetTxt(card.Des, IsGot(id) ? "" : badges_[i].isSpecial ? GetUIText("uiCommonReceive") : Of(points, needed));
    SetTxt(card.AchName, GetUIText(row->achtitle()));
    // A share of 0 gives 0.6, a half gives 0 and a full one -0.6; the icon gets half of that. With
    // 30 of 40 points the share is 0.75, so the two values are -0.3 and -0.15.
    const float fill = (Share(points, needed) - 0.5f) * -1.2f;
    Fill(c.EffectMaterial, id, fill);
    Fill(c.EffectIcon, id, fill / 2);
  }
  UpdateAchievementTypesDes();
}

// What is in front stands last among its siblings. Of four badges the hidden one may lie over it.
void AchievementScreen::UpdateAchievementTypesDes() {
  if (!control) return;
  auto& c = *control;
  // While this is 0 no active badge has been found, so the first one is taken whatever its place.
  int32 front = 0;
  size_t place = 0;
  for (size_t i = 0; i < c.GAGTypeControls.size(); i++) {
    auto badge = c.GAGTypeControls[i]->object;
    if (!badge->ActiveSelf() || (front != 0 && badge->SiblingIndex() < place)) continue;
    front = static_cast<int32>(i) + 1;
    place = badge->SiblingIndex();
  }
  auto row = DataManager::Instance()->GetAchievementsById(front);
  if (!row) return;
  // The hidden badge uses the picture and the background effect of the third.
  const int32 picture = row->subtype() == kHiddenBadge ? 3 : row->subtype();
  SetTxt(c.TypesDes, GetUIText(row->achtitle()));
  c.TypesDesIcon1->spriteName = "CJ2_Iocn01_" + std::to_string(picture);
  ShowOnly(c.bgeffect, picture - 1);
}

// Acts when the finger is lifted. The exchange reads and clears the drag flag at once, so a drag
// ends with a snap, the refresh resumes and the next release counts as a tap again.
void AchievementScreen::OnPressBadge(int32 id, bool isPressed) {
  if (isPressed) return;
  if (std::exchange(bHaveDrag, false)) return control->TypesCScrollView->SetCardPosFormat();
  badges_[static_cast<size_t>(id - 1)].isSpecial ? ClaimBadge(id) : OpenBadge(id);
}

// The flag goes first, so a second tap opens the badge instead of claiming it again. The badge
// must also be marked as had here, or the next refresh would find full points without it and set
// the flag anew. The row needs no check, because isSpecial is only set for a badge whose row was
// found.
void AchievementScreen::ClaimBadge(int32 id) {
  constexpr int32 kRevealsHidden = 3;
  badges_[static_cast<size_t>(id - 1)].isSpecial = false;
  AchievementMangaer::UpdateOneAchievement(id);
  CClientSendMessage::SendItemGetItemWithTip(DataManager::Instance()->GetAchievementsById(id)->rewardid(), 1);
  // The third badge brings the hidden one onto the ring at once, without waiting for a refresh.
  if (id != kRevealsHidden) return;
  AchievementMangaer::PlayerNewAchievement(kHiddenBadge, GetUIText("uiAchUnlock"));
  ShowFifthBadge(true);
}

// The view and CurrSubtype have to change before UpdateCurrProgress: it looks the badge up by
// CurrSubtype, and the cards it fills at its end stay untouched while btnClose is active.
void AchievementScreen::OpenBadge(int32 id) {
  constexpr int32 kSound = 8023;
  SoundManager::PlaySound(kSound);
  ShowView(false);
  CurrSubtype = id;
  auto badge = control->GAGTypeControls[static_cast<size_t>(id - 1)]->object->Get<CustomItem>();
  const bool isInFront = badge->targetScale.x > 0.99f;  // from there it would go behind
  if (!isInFront) control->TypesCScrollView->SetHorizontalTargetItemIndex(badge->scrollViewItemIndex);
  MoveTo(0);
  UpdateCurrProgress();
}

// ---- The achievements of a badge

void AchievementScreen::UpdateCurrProgress() {
  auto& c = *control;
  const int32 id = CurrSubtype;
  auto badge = DataManager::Instance()->GetAchievementsById(id);
  if (!badge) return;
  const auto rows = AchievementsOf(badge->subtype());
  const int32 points = PointsOf(badge->subtype()), needed = badge->achievementgrade();
  // Both counts must be set before Choose is called at the end, which writes them into the label
  // of the list.
  totalCount = static_cast<int32>(rows.size());
  finishCount = static_cast<int32>(std::ranges::count_if(rows, [](auto& row) { return IsGot(row->id()); }));
  const int32 delayCount = totalCount - finishCount;

  const bool isHidden = id == kHiddenBadge;
  // Badge 2 gives CJ_Huizhang02, with _1 and _Ⅰ for its other pictures. The hidden badge builds on
  // the third one's name: CJ_Huizhang03 with _3, _2 and _Ⅱ.
  const std::string picture = "CJ_Huizhang0" + std::to_string(isHidden ? 3 : id);
  if (static_cast<size_t>(id) <= c.uiatlas.size()) c.PicProgressbg->atlas = c.uiatlas[static_cast<size_t>(id - 1)];
  c.PicProgress->spriteName = c.PicProgressBlack->spriteName = picture + (isHidden ? "_3" : "_1");
  c.PicProgressbg->spriteName = picture + (isHidden ? "_2" : "");
  c.PicProgressLevel->spriteName = picture + (isHidden ? "_Ⅱ" : "_Ⅰ");
  Show(c.PicProgress, false);
  static const struct {
    float level, progress;
    Color outline;
  } kLooks[] = {{250, 120, ToColor(0x000038)},
                {230, 120, ToColor(0x3e007e)},
                {250, 80, ToColor(0x962f00)},
                {200, 80, ToColor(0x560000)},
                {243, 80, ToColor(0x962f00)}};
  auto& look = kLooks[std::clamp(id, 1, 5) - 1];
  c.PicProgressLevel->object->localPosition.y = look.level;
  c.lbCurrProgress->object->localPosition.y = look.progress;
  c.lbCurrProgress->effectColor = look.outline;

  auto& list = *c.mtControls;
  SetTxt(list.lbSilverame, GetUIText("uiAchDoneTip", {std::to_string(finishCount)}));
  SetTxt(list.lbGoldName, GetUIText("uiAchAll", {std::to_string(totalCount)}));
  SetTxt(list.lbCopperName, GetUIText("uiAchIncompelteTip", {std::to_string(delayCount)}));
  constexpr float kFirst = -54, kSecond = -108;
  // When nothing is finished, that entry is hidden and the one for unfinished achievements moves
  // up from -108 to -54 to close the gap.
  list.SliverObject->localPosition.y = finishCount > 0 ? kFirst : kSecond;
  list.copperObject->localPosition.y = finishCount > 0 ? kSecond : kFirst;
  Show(list.SliverObject, finishCount > 0);
  Show(list.copperObject, delayCount > 0);

  c.SliderProgress->SetValue(Share(points, needed));
  SetTxt(c.lbCurrProgress, points == needed ? "" : Of(points, needed));
  ShowOnly(c.effect, id - 1);
  const float fill = (Share(points, needed) - 0.5f) * -1.2f;
  Fill(c.EffectMaterial1, id, fill);
  Fill(c.EffectIcon1, id, fill / 2);
  Choose(AcRare::ALL);
}

// The order counts: GetcurrList filters by acRare, and the cards are then laid out from the new
// list with the ring back at 0.
void AchievementScreen::Choose(AcRare rare) {
  acRare = rare;
  control->CardsCScrollView->SetCardSelect(-1);
  MoveTo(0);
  GetcurrList();
  UpdateAchievementItems();
  const auto [key, count] = rare == AcRare::ALL    ? std::pair("uiAchAll", totalCount)
                            : rare == AcRare::Gold ? std::pair("uiAchDoneTip", finishCount)
                                                   : std::pair("uiAchIncompelteTip", totalCount - finishCount);
  SetTxt(control->mtControls->lbAllName, GetUIText(key, {std::to_string(count)}));
  ToggleList(false);
}

void AchievementScreen::ToggleList(bool open) {
  auto& list = *control->mtControls;
  bListOpen = open;
  list.SpSelct->localScale.y = open ? -1 : 1;
  if (list.playTween)
    open ? list.playTween->PlayForward() : list.playTween->PlayReverse();
  else
    Show(list.totalGrid, open);
}

// Few achievements stand in the middle of the ring, and it turns no further than they reach.
void AchievementScreen::GetcurrList() {
  constexpr float kSlack = 0.02f;
  auto& list = mAchievementDataList;
  list = AchievementsOf(CurrSubtype);
  // Keeps a row if having it matches the choice: Gold keeps those had, Silver the others.
  if (acRare != AcRare::ALL)
    std::erase_if(list, [this](auto& row) { return IsGot(row->id()) != (acRare == AcRare::Gold); });
  // Both numbers are taken before blanks are added, so the loop below doesn't chase a growing
  // list.
  const size_t places = shown_.size(), count = list.size();
  moveLeftLimit = std::numeric_limits<float>::lowest();
  moveRightLimit = std::numeric_limits<float>::max();
  if (count >= places) return;
  // With 4 rows on 9 cards, 5 blanks go in by turns, 3 before and 2 behind, so the rows stand at 3
  // to 6 and the second is in the middle at 4. The ring may then turn 1 step left and 2 right,
  // about -0.131 to 0.242 with the slack. The slack is less than half a step, so SetCardPosFormat
  // rounds it away again.
  moveLeftLimit = -kSlack - kStep * static_cast<float>(count > 0 ? (count - 1) / 2 : 0);
  moveRightLimit = kSlack + kStep * static_cast<float>(count / 2);
  for (size_t i = 0; i < places - count; i++) list.insert(i % 2 ? list.end() : list.begin(), nullptr);
}

void AchievementScreen::UpdateAchievementItems() {
  // The list is empty until a badge has been opened; going on would take a remainder by zero.
  if (control->btnClose->ActiveSelf() || mAchievementDataList.empty()) return;
  const auto rows = static_cast<int32>(mAchievementDataList.size()), cards = static_cast<int32>(shown_.size());
  // A remainder keeps the sign of a negative value in C++, hence the added count: -2 of 9 becomes
  // 7.
  auto round = [](int32 value, int32 count) { return static_cast<size_t>((value % count + count) % count); };
  // At 0 the middle is 4 with nine cards. Two steps on it is 6 and the loop covers 2 to 10: of 12
  // rows, rows 2 to 10 go on cards 2 to 8, 0 and 1. Only an odd number of cards is visited exactly
  // once each.
  const int32 middle = ToInt(horizontalTargetValue / kStep) + cards / 2;
  for (int32 away = -cards / 2; away <= cards / 2; away++)
    ShowCard(round(middle + away, cards), mAchievementDataList[round(middle + away, rows)]);
  UpdatachievemenItemDes();
}

void AchievementScreen::ShowCard(size_t place, Ptr<Data::Achievement> row) {
  static constexpr Color kColors[] = {
      {0.71f, 0.53f, 0.43f, 1}, {0.7f, 0.83f, 1, 1}, {1, 0.8f, 0.5f, 1}, {1, 0.8f, 0.5f, 1}};
  auto& card = *control->GAGItemControls[place];
  const bool isGot = row && IsGot(row->id());
  // Skips a card that already shows this row in this state, as the refresh comes by constantly.
  // Blank cards are always redrawn: shown_ starts out blank, so a card that is blank from the
  // start would otherwise never be cleared.
  if (std::exchange(shown_[place], {row, isGot}) == std::pair(row, isGot) && row) return;
  for (auto& part : {card.Desbg, card.LevelIcon}) Show(part, false);
  Show(card.Des, false);
  Show(card.AchieveIcon, row != nullptr);
  Show(card.AchievementBG, row != nullptr);
  Show(card.HookIcon, isGot);
  Show(card.AchLevel, !isGot);
  SetTxt(card.AchName, row ? GetUIText(row->achtitle()) : "");
  SetTxt(card.AchLevel, row ? std::to_string(row->achievementgrade()) : "");
  if (!row) return;
  // Grade 3 under the second badge loads CJ_Iocn03 and CJ_Iocn03_2. Achievements of the hidden
  // badge take the icons of the first.
  const int32 grade = row->achievementgrade(), kind = row->subtype() == kHiddenBadge ? 1 : row->subtype();
  const std::string picture = "CJ_Iocn0" + std::to_string(grade);
  CommonUtil::LoadSprite(AchievementAtlasPath, picture, card.AchievementBG);
  CommonUtil::LoadSprite(AchievementAtlasPath, picture + "_" + std::to_string(kind), card.AchieveIcon);
  const Color color = kColors[std::clamp(grade, 1, 4) - 1];
  // Only the hue follows the grade; the label keeps its own alpha, which the hook then shares.
  card.AchName->color = {color.r, color.g, color.b, card.AchName->color.a};
  card.HookIcon->color = card.AchName->color;
}

void AchievementScreen::UpdatachievemenItemDes() {
  if (!control || shown_.empty()) return;
  size_t front = 0;
  for (size_t i = 0; i < shown_.size(); i++)
    if (control->GAGItemControls[i]->object->SiblingIndex() > control->GAGItemControls[front]->object->SiblingIndex())
      front = i;
  auto row = shown_[front].first;
  if (!row) return SetTxt(control->lbCurrSingleProgess, "");
  auto record = AchievementMangaer::GetAchievementInfoByid(row->id());
  int32 done = record ? record->progress() : 0, target = row->achnumber();
  if (record) {  // times are counted in seconds
    // Whole units are shown, rounded down: 9000 of 36000 seconds of GameTime read 2/10.
    const int32 unit = row->achtype() == static_cast<int32>(ACHIEVEMENTKEY::GameTime)         ? 3600
                       : row->achtype() == static_cast<int32>(ACHIEVEMENTKEY::TimeInMainCity) ? 60
                                                                                              : 1;
    done /= unit;
    target /= unit;
  }
  // An achievement the player has is shown as full, whatever progress its record holds.
  if (shown_[front].second) done = target;
  SetTxt(control->lbCurrSingleProgess,
         GetUIText(row->achcontent(), {"[00ff00]" + std::to_string(done) + "[-]/" + std::to_string(target)}));
}

// ---- Turning the ring of achievements

void AchievementScreen::MoveTo(float value) { horizontalTargetValue = currHorizontalTargetVaule = value; }

void AchievementScreen::OnDragPanel(float way) {
  const float turn = control->CardsCScrollView->TurnOfPixel();
  const float wanted = horizontalTargetValue + way * turn;
  // The limits are widened to where the ring stands now. If it is already past one it doesn't jump
  // back, but can only turn towards the allowed range.
  const float goal = Maths::Clamp(wanted, std::min(moveLeftLimit, horizontalTargetValue),
                                  std::max(moveRightLimit, horizontalTargetValue));
  // The view is moved by the pixels that were allowed, not those dragged, so it stays in step with
  // the value.
  control->CardsCScrollView->ItemsMoveTo((goal - horizontalTargetValue) / turn);
  horizontalTargetValue = goal;
  bHaveDrag = true;
}

// A click brings a card to the front.
void AchievementScreen::OnPressCard(int32 card, bool isPressed) {
  if (isPressed) return;
  if (!bHaveDrag) {
    const auto cards = static_cast<int32>(shown_.size()), turned = ToInt(std::round(horizontalTargetValue / kStep));
    // Gives the steps from the front card, from -4 to 4 with nine cards. After 2 steps card 6 is
    // in front; for card 7, (7 - 2) % 9 - 4 = 1.
    const int32 away = ((card - turned) % cards + cards) % cards - cards / 2;
    // Passing the steps as pixels sends a click through the same limits as a drag, so a tap on a
    // blank card can't turn the ring past the last row.
    OnDragPanel(static_cast<float>(away) * kStep / control->CardsCScrollView->TurnOfPixel());
  }
  // OnDragPanel has set the flag even for a click, so it is cleared in both cases.
  bHaveDrag = false;
  control->CardsCScrollView->SetCardPosFormat();
  SetCardPosFormat();
  UpdateAchievementItems();
}

void AchievementScreen::SetCardPosFormat() {
  // Rounds to the nearest card: 0.242 is 2.18 steps and becomes 2, about 0.222. Nothing happens if
  // the ring hasn't moved since it last came to rest.
  if (horizontalTargetValue != currHorizontalTargetVaule) MoveTo(kStep * std::round(horizontalTargetValue / kStep));
}

SCREEN(AchievementScreen);
