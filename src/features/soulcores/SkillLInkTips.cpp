/*
 * Explains one yoke in a tip: the cards of its two or three soul cores, a line for each of its
 * levels, and a film if it has one. ShowFetterTips is the way in; it stores the levels and the
 * wish for stars first, because the cards, the lines and the film button are all drawn from them.
 * The film lies over the tip and closes by itself, while closing the tip also ends the film and
 * then tells the owner through the callback.
 */
#include "features/soulcores/SkillLInkTips.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_soulcore.pb.h"
#include "data/data_yoke.pb.h"
#include "engine/video/VideoPlayer.h"
#include "features/draws/DrawResCard.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/WidgetTemplates.h"

WIDGET(SkillLInkTips);

// Qualities 1 to 5 index the table at quality - 1, so 3 gives "[c169ef]"; 4 and 5 share a colour.
// Anything outside that range gets the last colour instead of a read past the table.
static const char* QualityColor(int32 quality) {
  static constexpr const char* kColors[] = {"[c2c3bb]", "[70b7c6]", "[c169ef]", "[f99432]", "[f99432]"};
  return quality >= 1 && quality <= 5 ? kColors[quality - 1] : "[e82f21]";
}

void SkillLInkTips::Fields(FieldList& f) {
  f("infoPanels", infoPanels, 1)("btnCloseMask", btnCloseMask)("fetterEffectTable", fetterEffectTable);
  // The parts marked Optional may be missing, which is why Start and OnClickSoulCoreAudio test
  // theirs before use.
  f("lbFetterEffect", lbFetterEffect)("soulcoreNames", soulcoreNames)("twoFetters", twoFetters, Optional);
  f("twoFetterImages", twoFetterImages, Optional)("threeFetters", threeFetters, Optional);
  f("threeFetterImages", threeFetterImages, Optional)("audioBtn", audioBtn, Optional)("audioGO", audioGO, Optional);
  f("audioControl", audioControl, Optional)("audioMask", audioMask, Optional);
}

void SkillLInkTips::Start() {
  BindClick(btnCloseMask, On<&SkillLInkTips::OnClickClose>(this));
  // Both close only the film; the tip beneath stays open.
  for (auto& closer : {audioMask, audioGO})
    if (closer) BindClick(closer, On<&SkillLInkTips::OnClickSkillTipsClose>(this));
  if (audioBtn) BindClick(audioBtn, On<&SkillLInkTips::OnClickSoulCoreAudio>(this));
}

void SkillLInkTips::ShowFetterTips(int32 yokeID, bool isShowInfo) {
  object->SetActive(true);
  Show(btnCloseMask, true);
  withCores_ = isShowInfo;
  auto tables = DataManager::Instance();
  levels_ = tables->GetSoulcoreYokeInfo(yokeID);
  std::vector<Ptr<Data::Soulcore>> members = tables->GetSoulcoreListByYoke(yokeID);
  ShowCards(members);
  ShowLevels(members);
  // The film is that of the first level. The test for an empty list has to come first, as
  // levels_[0] is read right after it.
  Show(audioBtn, !levels_.empty() && !levels_[0]->movie().empty());
  Show(audioGO, false);
}

// ---- Its cores

void SkillLInkTips::ShowCards(const std::vector<Ptr<Data::Soulcore>>& members) {
  auto store = Store();
  // Cores after the third are left out. With fewer than two, neither group of cards is shown and
  // the names stay empty.
  const size_t count = std::min(members.size(), size_t{3});
  Show(twoFetters, count == 2);
  Show(threeFetters, count == 3);
  SetTxt(soulcoreNames, "");
  if (count < 2) return;
  const auto& cards = count == 2 ? twoFetterImages : threeFetterImages;
  std::vector<std::string> names;
  for (size_t i = 0; i < count; i++) {
    const Data::Soulcore& row = *members[i];
    names.push_back(QualityColor(row.quality()) + GetUIText(row.first_name()));
    // Looks for this core, in this layer, among those worn on skills; null means that it is not
    // worn.
    auto place = store->GetSoulCoreWearInSkillByLayer(row.id(), row.layer());
    auto own = place && withCores_ ? store->GetSoulCoreBagItemVoById(place->id) : nullptr;
    // Stars are shown only for a worn core and only if the caller asked for the role's own;
    // otherwise the card shows 0.
    const int32 star = own ? own->sInfo->StarLv : 0;
    // Comes after the name is stored, so names holds count entries even if there are fewer cards,
    // and names[1] and names[2] below exist.
    if (i >= cards.size()) continue;
    auto& card = cards[i];
    card->Init(members[i], star, false, {});
    // A core that is not worn is grey, and is marked as possible if the bag has one of its layer.
    card->SetImageGray(!place);
    card->CanFetter(!place && store->GetSoulCoreInBagByLayer(row.layer()));
    card->RefreshImage();
    StartRoutine(OpenCard(card));
  }
  // The main core is the second of the list, and is named first.
  SetTxt(soulcoreNames, names[1] + " [ffffff]+ " + (count == 3 ? names[2] + "[ffffff] + " : "") + names[0]);
}

// Runs once for each card, side by side, so all of them turn after the same half second.
Routine SkillLInkTips::OpenCard(Handle<DrawResCard> card) {
  AWAIT(Seconds(0.5f));
  SoundManager::PlayUISound(UISoundID::CardOpen);
  card->StartAni();
}

// ---- Its levels, and which one is in effect

void SkillLInkTips::ShowLevels(const std::vector<Ptr<Data::Soulcore>>& members) {
  constexpr float kFaint = 0.4f;
  std::string names;
  // Each name closes its colour with "[-]", so the separator and the text after it keep their own.
  for (auto& row : members)
    names += (names.empty() ? "" : GetUIText("、")) + (EntryColorTag(row->quality()) + GetUIText(row->name())) + "[-]";
  TransformExtension::DestroyAllChild(fetterEffectTable->object);
  std::ptrdiff_t active = -1;
  // The last match wins, so with several levels in effect the highest place counts; -1 means none.
  for (size_t i = 0; i < levels_.size(); i++)
    if (std::ranges::count(Store()->YokeList, levels_[i])) active = static_cast<std::ptrdiff_t>(i);
  for (size_t i = 0; i < levels_.size(); i++) {
    const Data::Yoke& level = *levels_[i];
    // Signed, because it is compared with active: against an unsigned place, -1 would become the
    // largest number.
    const auto place = static_cast<std::ptrdiff_t>(i);
    auto line = AddChild(fetterEffectTable->object, lbFetterEffect);
    SetTxt(line->lbSkillName, "[" + GetUIText(level.single_name()) + "]");
    SetTxt(line->lbSkillLevel, GetUIText(level.describe(), {names}));
    line->UpdateStarLimit(level.effect_star());
    SetTxt(line->lbSkillUnlock, "");
    // Only the level in effect is fully opaque. With active at 1 of three levels, the second line
    // has alpha 1 and the others 0.4; at -1 all are faint.
    for (auto& label : {line->lbSkillName, line->lbSkillLevel}) label->color = {1, 1, 1, place == active ? 1 : kFaint};
    Show(line->lbSkillUnlock, place > active);
    Show(line->spSelect, i + 1 < levels_.size());  // a line between them
  }
  Show(lbFetterEffect, false);
  fetterEffectTable->Reposition();
  // Back to the top, as the list may have been scrolled for the yoke shown before.
  if (auto view = fetterEffectTable->object->GetAbove<ScrollView>()) view->ResetPosition();
}

// ---- Film and end

void SkillLInkTips::OnClickSoulCoreAudio() {
  Show(audioGO, true);
  if (levels_.empty() || !audioControl) return;
  const std::string file = "Movie/" + levels_[0]->movie() + ".mp4";
  // Loads only for another film, or when the player has none ready or has failed. Otherwise the
  // loaded film is simply played again.
  if (audioControl->fileName != file || audioControl->State() == VideoState::NotReady ||
      audioControl->State() == VideoState::Error)
    audioControl->Load(file);
  audioControl->Play();
}

void SkillLInkTips::OnClickSkillTipsClose(Handle<SceneObject> btn) {
  // OnClickClose passes null, having already played the sound itself.
  if (btn) SoundManager::PlayUISound(UISoundID::BtnBack);
  Show(audioGO, false);
}

void SkillLInkTips::OnClickClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  OnClickSkillTipsClose(nullptr);
  // With the bag open the tip is only hidden and can be shown again; elsewhere it is destroyed.
  if (GameUIRoots::Get<SoulCoreBagScreen>())
    object->SetActive(false);
  else
    Destroy(object);
  closeCallback_();
}
