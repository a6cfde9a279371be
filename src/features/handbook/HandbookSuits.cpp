/*
 * Draws the sets of the handbook and the details of the chosen one. A HandbookSuitItemBae fills
 * its row from a HandbookSet, counts the collected members and, when chosen, passes the id and the
 * count to the details component it got in Init. The details of a suit, a yoke and a rune word
 * share one Refresh call: each clears its table, fills it with copies of a template and lays it
 * out again. The last chosen row is held in one static handle for all pages, so choosing a row
 * takes the mark from the one before.
 */
#include "features/handbook/HandbookSuits.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_equip.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_suit.pb.h"
#include "data/data_yoke.pb.h"
#include "features/items/EntryText.h"
#include "features/items/ItemShowCompent.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

// ---- A set in the list

void HandbookSuitItemBae::Fields(FieldList& f) {
  f("equipGrid", equipGrid)("suitName", suitName)("suitCollectInfo", suitCollectInfo)("selectSp", selectSp);
  f("spBg", spBg);
}

// Call it once for a row and before BtnClick, which uses details_ and activeCountStr. It adds
// icons and click handlers and takes none away.
void HandbookSuitItemBae::Init(HandbookSet set, Handle<HSSuitInfoBse> details, Handle<ScrollView> scrollView,
                               bool isOfSoulCores) {
  set_ = std::move(set);
  details_ = details;
  size_t has = 0;
  for (auto& member : set_.members) {
    has += member.isCollected;
    Handle<ItemShowCompent> icon;
    if (isOfSoulCores) {
      icon =
          ItemShowCompent::CopyItemShowSoulByHandbook(member.icon, 1, equipGrid->object, scrollView, true, false, true);
      icon->SetHandbookSoulState(member.isCollected);
    } else {
      icon = ItemShowCompent::CopyItemShowCompent(member.icon, 1, equipGrid->object, scrollView, true, false, true);
      icon->SetHandbookState(member.isCollected);
    }
    EventListener::Of(icon->btnIcon)->onClick.Add(On<&HandbookSuitItemBae::BtnClick>(this));  // after its own
  }
  // With 3 of 6 members collected, activeCountStr becomes "3/6"; it is kept for the details, while
  // the row shows the same numbers in a translated sentence.
  const std::string collected = std::to_string(has), all = std::to_string(set_.members.size());
  suitCollectInfo->SetText(GetUIText("uiHandbook_BtnSuitActiveCount", {collected, all}));
  activeCountStr = collected + "/" + all;
  suitName->SetText(set_.name);
  // A set without members counts as unlocked, since 0 equals 0.
  unlock = has == set_.members.size();
  // Six members still fit the low background of 169; the seventh brings the one of 275.
  const bool isLarge = set_.members.size() >= 7;  // two lines of icons
  spBg->SetHeight(isLarge ? 275 : 169);
  spBg->spriteName = isLarge ? "pic_TuJian_TaoZhuangbg" : "pic_TuJian_WuPinbg";
  equipGrid->Reposition();
  Show(selectSp, false);
  BindClick(spBg, On<&HandbookSuitItemBae::BtnClick>(this));
}

// Type 0 means all and lets every set through, even one without members.
bool HandbookSuitItemBae::SuitHaveEquipPos(int32 type) const {
  return type == 0 || std::ranges::any_of(set_.members, [=](auto& member) { return member.type == type; });
}

void HandbookSuitItemBae::BtnClick(Handle<SceneObject> clicked) {
  // The old mark goes before the new one comes, so choosing the same row twice leaves it marked.
  if (lastSelectItem) Show(lastSelectItem->selectSp, false);
  lastSelectItem = this;
  Show(selectSp, true);
  // Refresh passes null, so a choice made by the program is silent.
  if (clicked) SoundManager::PlayUISound(UISoundID::HandBookChangeSuit);
  details_->Refresh(set_.id, activeCountStr);
}

// ---- A suit

void HSEquipSuitInfo::Fields(FieldList& f) {
  f("suitName", suitName)("reqLevel", reqLevel)("activeCountLb", activeCountLb);
  f("equipSuitAttribute", equipSuitAttribute)("equipSuitAttributeTable", equipSuitAttributeTable);
}

// The suit needs at least one row of bonuses, or at(0) throws. Pieces for the role's job may be
// missing; the level is then blank, and otherwise it is that of the first piece.
void HSEquipSuitInfo::Refresh(int32 suitid, const std::string& activeCount) {
  auto data = DataManager::Instance();
  const auto rows = data->GetSuitAttrbySuitID(suitid);
  suitName->SetText(GetUIText(rows.at(0)->suit_name()));
  const auto pieces = data->GetAllEquipListBySuitID(suitid, Store()->RoleJobId());
  reqLevel->SetText(pieces.empty() ? "" : std::to_string(pieces[0]->require_level()));
  activeCountLb->SetText(activeCount);
  // The old lines must go at once and not at the end of the frame, or Reposition would still count
  // them.
  TransformExtension::DestroyImmediateAllChild(equipSuitAttributeTable->object);
  for (auto row : rows)
    AddChild(equipSuitAttributeTable->object, equipSuitAttribute)
        ->SetText(GetUIText("EquipBagInfo_LbSuit", {std::to_string(row->wear_count())}) + "[54B86A]    " +
                  SuitBonusText(*row));
  Show(equipSuitAttribute, false);
  equipSuitAttributeTable->Reposition();
}

// ---- A yoke

void HSEquipYokeInfo::Fields(FieldList& f) {
  f("soulcoreNames", soulcoreNames)("lbFetterEffect", lbFetterEffect)("fetterEffectTable", fetterEffectTable);
}

static std::string GetQualityColorText(int32 quality) {
  static constexpr const char* kColors[] = {"[c2c3bb]", "[70b7c6]", "[c169ef]", "[f99432]", "[ff8733]"};
  // Qualities start at 1 and the array at 0: quality 3 takes kColors[2], "[c169ef]". Anything
  // outside 1 to 5 gets the last colour.
  return quality >= 1 && quality <= 5 ? kColors[quality - 1] : "[ff5d7b]";
}
// Names the cores of a bond; the first one comes last.
void HSEquipYokeInfo::FetterImageInit(const Rows<Data::Soulcore>& soulcoreLst) {
  // With fewer than two cores there is nothing to join, and the label is left alone. Cores A, B
  // and C give "B + C + A"; a fourth would not be named.
  if (soulcoreLst.size() < 2) return;
  auto name = [&](size_t i) {
    return GetQualityColorText(soulcoreLst[i]->quality()) + GetUIText(soulcoreLst[i]->first_name());
  };
  soulcoreNames->SetText(soulcoreLst.size() == 2 ? name(1) + " [ffffff]+ " + name(0)
                                                 : name(1) + " [ffffff]+ " + name(2) + "[ffffff] + " + name(0));
}

void HSEquipYokeInfo::Refresh(int32 yokeID, const std::string&) {
  auto data = DataManager::Instance();
  const auto cores = data->GetSoulcoreListByYoke(yokeID);
  const auto tiers = data->GetSoulcoreYokeInfo(yokeID);
  FetterImageInit(cores);
  std::string names;
  // Each name carries its own colour, closed by "[-]" so that it doesn't run on into the next. The
  // whole list is put into the description of each tier.
  for (auto core : cores)
    names += (names.empty() ? "" : GetUIText("、")) + EntryColorTag(core->quality()) + GetUIText(core->name()) + "[-]";

  // Those without stars are there from the start; the last of them counts.
  size_t current = 0;
  // Counts from 1, like the loop below. Tiers that need 0, 0 and 2 stars give 2: the second is
  // bright, the first and third are faint, and the third shows its unlock label. If all need stars
  // it stays 0 and none is bright.
  for (size_t i = 0; i < tiers.size(); i++)
    if (tiers[i]->effect_star() < 1) current = i + 1;

  TransformExtension::DestroyImmediateAllChild(fetterEffectTable->object);
  for (size_t i = 1; i <= tiers.size(); i++) {
    auto& tier = *tiers[i - 1];
    auto line = AddChild(fetterEffectTable->object, lbFetterEffect);
    line->lbSkillName->SetText("[" + GetUIText(tier.single_name()) + "]");
    line->lbSkillLevel->SetText(GetUIText(tier.describe(), {names}));
    line->UpdateStarLimit(tier.effect_star());
    SetTxt(line->lbSkillUnlock, "");
    line->lbSkillName->color = line->lbSkillLevel->color = {1, 1, 1, i == current ? 1 : 0.4f};
    Show(line->lbSkillUnlock, i > current);
    if (i > current && line->btnSkillItem) {
      line->btnSkillItem->localPosition = {3, -25};
      line->lbSkillUnlock->object->localPosition = {3, 5};
    }
    Show(line->spSelect, i < tiers.size());  // parts it from the next
    if (!line->spSelect) continue;
    auto& description = *line->lbSkillLevel;
    line->spSelect->object->localPosition.y =
        description.object->localPosition.y -
        static_cast<float>(description.Height()) * description.object->localScale.y - 23;
  }
  Show(lbFetterEffect, false);
  fetterEffectTable->Reposition();
  // Comes after the layout, so that a short list isn't left scrolled to where a longer one was.
  if (auto view = fetterEffectTable->object->GetAbove<ScrollView>()) view->ResetPosition();
}

// ---- A rune word

void HSRuneWordsInfo::Fields(FieldList& f) { f("itemRuneWords", itemRuneWords)("runeWordsTable", runeWordsTable); }

// The table holds a single copy, which fills itself from the id; the count isn't used here.
void HSRuneWordsInfo::Refresh(int32 runeWordsID, const std::string&) {
  TransformExtension::DestroyImmediateAllChild(runeWordsTable->object);
  AddChild(runeWordsTable->object, itemRuneWords)->UpdataUIHandbook(runeWordsID);
  Show(itemRuneWords, false);
  runeWordsTable->Reposition();
}
