// What a level needs: its battles, places, texts, and a place on the map.
#include <map>

#include "engine/files/Files.h"
#include "lang/Lists.h"
#include "lang/Numbers.h"
#include "lang/Text.h"
#include "tools/ContentChecker.h"

namespace {

// Each pass reads the tables for itself and uses no result of another, so their order decides only
// the order of the messages.
class LevelChecks final : public ContentChecker {
 public:
  // The copy keeps the references of shared, so its messages and names land where those of the
  // other checks do.
  explicit LevelChecks(const ContentChecker& shared) : ContentChecker(shared) {}

  void Check() {
    CheckScenes();
    CheckTexts();
    CheckBattles();
    CheckMaps();
  }

 private:
  // Which battles a level starts, and where their foes stand, is written beside its scene_info.
  void CheckScenes() {
    std::vector<std::string> guarded;  // battles that begin at a treasure
    for (auto& battle : Table("def_boss").At("battle_id")) guarded.push_back(battle.text);
    for (auto& info : Table("scene_cfg").At("scene_info")) {
      // "/a/b/c.xml" has its last slash at 4, so this takes "a/b/": no slash in front, one at the
      // end.
      const std::string folder = info.text.substr(1, info.text.rfind('/'));
      const XmlFile places(sources_, folder + "New XoqComplexRefresh.xml");
      const XmlFile events(sources_, folder + "New XoqComplexLevelController.xml");
      if (places.path.empty()) continue;  // nor is there a scene_info
      CheckParts(folder);
      if (places.All("group[@groupID='1']/refreshPoint").empty())
        Mistake(places.path, 1, "group 1 has no place for the hero");
      const auto battles = Split(In("scene_cfg", info.row, "battle_id"), ',');
      std::unordered_set<std::string> started;
      for (auto& start : events.All("e[@action='LevelBattleStart']")) {
        // The event gives a place in battle_id, counted from 1: with "7,9", a p of 2 starts battle
        // 9. What isn't a number becomes 0 and is refused like a place past the end.
        const auto number = ParseNumber<size_t>(start.child_value("p")).value_or(0);
        if (number < 1 || number > battles.size())
          MistakeIn(events, start, "battle_id of scene_cfg has no place " + std::string(start.child_value("p")));
        else
          CheckPlaces(battles[number - 1], places);
        // A refused number goes in as well, so a LevelBattleFinish for it isn't told as a second
        // mistake.
        started.insert(start.child_value("p"));
      }
      for (auto& end : events.All("i[@actionType='LevelBattleFinish']/Params/p"))
        if (const std::string number = end.attribute("value").value(); !started.contains(number))
          MistakeIn(events, end, "value: no LevelBattleStart begins battle " + number);
      // Scenes that aren't on the map may leave battles unstarted and have no LevelFinish, so the
      // rest is asked only of the others.
      if (!IsOnMap(In("scene_cfg", info.row, "id"))) continue;
      for (size_t i = 1; i <= battles.size(); i++)
        if (!started.contains(std::to_string(i)) && !Has(guarded, std::to_string(i)))
          MistakeInTable("scene_cfg", info,
                         "battle_id: no LevelBattleStart in " + folder +
                             "New XoqComplexLevelController.xml begins battle " + std::to_string(i));
      if (events.All("e[@action='LevelFinish']").empty())
        Mistake(events.path, 1, "there is no LevelFinish: the level never ends");
      for (auto& talk : events.All("e[@action='Level_Dup_PlotDialog']"))
        if (!IsThere(talk.child_value("p"), "PlotDialog"))
          MistakeIn(events, talk, Missing("Level_Dup_PlotDialog", talk.child_value("p"), "PlotDialog"));
      for (auto& end : events.All("i[@actionType='SI_Open_Chest']/triggerEvent"))
        if (!IsThere(end.attribute("name").value(), "collection"))
          MistakeIn(events, end, "what follows a chest is called like the chest's row in collection");
    }
  }

  // Remarks on files in a level's folder that its info.xml doesn't list. A part's name is the path
  // behind the folder up to the last dot: "a/b/x.y.xml" in "a/b/" is "x.y". Upper and lower case
  // count here, unlike in the lookup of XmlFile. Without an info.xml, only info itself counts as
  // listed.
  void CheckParts(const std::string& folder) {
    const XmlFile info(sources_, folder + "info.xml");
    std::unordered_set<std::string> parts = {"info"};
    for (auto& part : info.All("part")) parts.insert(part.attribute("name").value());
    for (auto& [path, file] : sources_.files)
      if (file.starts_with(folder) && !parts.contains(file.substr(folder.size(), file.rfind('.') - folder.size())))
        Remark(file, 1, "no level reads it: its info.xml needs a part of this name");
  }

  // Its name when it begins, and what its page says of its boss: for each world.
  void CheckTexts() {
    for (auto& level : Table("instance").At("id")) {
      if (In("instance", level.row, "node_type").empty()) continue;
      const std::string world = In("instance", level.row, "diffcult");
      // The two tables spell the field of the world differently, so each brings its own names.
      // Level 12 of world 2 needs a row with 12 and 2 in both; one with 12 and 1 doesn't do.
      for (auto [table, key, field] :
           {std::tuple("instance_name", "id", "diffcult"), {"chapter_introduc", "levelid", "difficulty"}})
        if (std::ranges::none_of(Table(table).At(key), [&, table = table, field = field](auto& row) {
              return row.text == level.text && In(table, row.row, field) == world;
            }))
          MistakeInTable("instance", level, "id: " + std::string(table) + " has no " + level.text + " of this world");
    }
  }

  // Of a chapter: these begin and end by themselves.
  bool IsOnMap(const std::string& scene) const {
    return std::ranges::any_of(Table("instance").At("level_cfg_id"), [&](auto& level) {
      // Splitting first compares whole ids: scene 1 isn't found in "11,12".
      return Has(Split(level.text, ','), scene) && !In("instance", level.row, "node_type").empty();
    });
  }

  // Each foe of a group appears at a place of its own, and the level waits for all of them.
  void CheckPlaces(const std::string& battle, const XmlFile& places) {
    for (auto& id : Table("battle").At("id")) {
      const auto foes = Split(id.text == battle ? In("battle", id.row, "monsterGroupID") : "", ',');
      for (auto& foe : Table("foe").At("id")) {
        if (!Has(foes, foe.text)) continue;
        // A count that is missing or no number becomes 0 and then asks for no places.
        const size_t most = ParseNumber<size_t>(In("foe", foe.row, "maxMount")).value_or(0);
        const size_t atOnce = std::min(most, ParseNumber<size_t>(In("foe", foe.row, "sameTimeMount")).value_or(0));
        // The first group needs a place for each foe that stands there at once, the next one a
        // single place, and only if more foes are to come. With maxMount 5 and sameTimeMount 2
        // that is 2 and 1; with 2 and 3 it is 2 and 0.
        for (auto [field, needed] :
             {std::pair("firstRefreshGoupID", atOnce), {"nextRefreshGroupID", size_t{most > atOnce}}}) {
          const std::string group = In("foe", foe.row, field);
          const size_t there = places.All("group[@groupID='" + group + "']/refreshPoint").size();
          if (there < needed)
            MistakeInTable("foe", foe,
                           std::string(field) + ": group " + group + " in " + places.path + " has " +
                               std::to_string(there) + " places for " + std::to_string(needed) + " foes at once");
        }
      }
    }
  }

  // A level that the map of its chapter doesn't show can't be entered.
  void CheckMaps() {
    for (auto& map : Table("area_shade").At("chapter_shade")) {
      const std::string file = "assets/Prefab/UI/$LevelAndMap/ChapterMapArea/$ChapterMap/" + map.text;
      // A map that can't be read counts as empty, so the levels of its chapter are all told as
      // missing from it below.
      const std::string chapter = In("area_shade", map.row, "chapter_id"),
                        text = ReadFile(sources_.folder + "/" + file).value_or("");
      std::unordered_set<std::string> shown, places;
      std::string place;  // the last one said
      size_t line = 0;
      for (auto& written : Split(text, '\n')) {
        line++;
        const std::string value(Trim(written));
        if (value.starts_with("position: ")) place = value;
        if (!value.starts_with("LevelId: ")) continue;
        // A LevelId belongs to the last position above it. Positions are compared as written, so
        // one place in two spellings isn't noticed, while two LevelId lines behind one position
        // are.
        if (!places.insert(place).second) Mistake(file, line, value + " stands where another level does, at " + place);
        // "LevelId: " is 9 characters long.
        const std::string level = value.substr(9);
        shown.insert(level);
        if (!IsThere(level, "instance")) Mistake(file, line, Missing("LevelId", level, "instance"));
      }
      for (auto& level : Table("instance").At("id"))
        if (In("instance", level.row, "chapter_id") == chapter && !shown.contains(level.text))
          MistakeInTable("instance", level, "id: " + level.text + " isn't on the map of its chapter, " + file);
    }
  }

  // A battle that more have is a common one.
  void CheckBattles() {
    // The map sorts by battle, which keeps the remarks in the same order each time. A row that
    // lists a battle twice is counted twice.
    std::map<std::string, std::vector<const Value*>> levels;
    for (auto& battles : Table("scene_cfg").At("battle_id"))
      for (auto& battle : Split(battles.text, ',')) levels[battle].push_back(&battles);
    // The remark stands at the second of exactly two: if scenes 101 and 102 both list battle 7,
    // the row of 102 is told that 7 is the battle of 101, too.
    for (auto& [battle, where] : levels)
      if (where.size() == 2)
        RemarkInTable("scene_cfg", *where[1],
                      "battle_id: " + battle + " is the battle of " + In("scene_cfg", where[0]->row, "id") + ", too");
  }
};

}  // namespace

void CheckLevels(const ContentChecker& shared) { LevelChecks(shared).Check(); }
