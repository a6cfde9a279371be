/*
 * Gathers the checks and texts that the god challenge's screens share. The functions keep no
 * state: they read the level data and the store anew on each call, and some tell the player why
 * something is refused.
 */
#include "features/challenges/gods/GodRules.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "app/Presets.h"
#include "cs/cs_cog.pb.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "engine/ui/Label.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

std::string GodRules::LookOf(const Data::Instance& level, Look part) {
  const auto parts = Split(level.background(), ',');
  const auto place = static_cast<size_t>(part);
  // The text is cut at commas and counted from 0, so Name needs at least seven parts; with fewer
  // the answer is an empty string.
  return place < parts.size() ? std::string(parts[place]) : "";
}

bool GodRules::HasPassedBefore(Ptr<Data::Instance> level) {
  return level && Store()->IsInstancePass(level->enter_level(), 1);
}

bool GodRules::Refuse(Ptr<Data::Instance> level) {
  Tip(level ? "ECLevelNotFinish_" + std::to_string(level->enter_level()) : "ECLevelNotFinish");
  return false;
}

Ptr<Data::Instance> GodRules::FindLevel(const Rows<Data::Instance>& levels, int32 id) {
  auto found = std::ranges::find_if(levels, [=](auto& level) { return level->id() == id; });
  return found == levels.end() ? nullptr : *found;
}

bool GodRules::MayStart(int32 hindrance) {
  // Below zero means that no entries are left, above zero that the challenge isn't open; zero lets
  // the player in without a tip.
  if (hindrance != 0) Tip(hindrance < 0 ? "ECInstanceEnterCount" : "ECWorldbossIsNotOpen");
  return hindrance == 0;
}

bool GodRules::CountEntries(int32& left, int32& total) {
  auto info = Store()->COGInfo;
  if (!info) return false;
  // Bought entries add to the free ones: 1 bought and 2 free make 3, and after 1 use 2 are left.
  // More uses than the total give 0, not a negative number.
  total = info->use_buy_enter_times() + info->max_free_enter_times_limit();
  left = std::max(total - info->use_times(), 0);
  return true;
}

void GodRules::ShowEntries(Handle<Label> label) {
  int32 left = 0, total = 0;
  const bool isKnown = CountEntries(left, total);
  Show(label->object->Parent(), isKnown);
  if (isKnown)
    label->SetText(
        GetUIText("uiCOGInfoDetails", {AppGlobal::CogOpenInfo(), std::to_string(left), std::to_string(total)}));
}
