/*
 * Translates between a room as the relay lists it, a set of named properties, and the plain fields
 * the game uses. EachProperty holds the one table of names and fields; Of reads through it,
 * ToDictionary writes through it, and ChangeRoomExtraProperty applies later changes to the fields
 * that aren't fixed. Take and PropertyOf are the two directions for a single value, chosen by the
 * type of the field. SortRoom orders a finished list for display.
 */
#include "features/rooms/CustomRoomProperty.h"

#include "lang/Lists.h"
#include "lang/Text.h"
#include "net/relay/RelayManager.h"

namespace {

// What everybody sees of a room, by its name there. "Fixed" ones never change for members.
constexpr bool kFixed = true;
// A new property needs a line here and is then read, written and updated. The third argument is
// left out for most, so each visitor must give it a default. The names are what other clients look
// up: changing one cuts off those who still use the old name.
template <class Visit>
void EachProperty(CustomRoomProperty& room, Visit visit) {
  visit("roomId", room.RoomId, kFixed);
  visit("roomName", room.RoomName, kFixed);
  visit("roomContent", room.RoomContent);
  visit(RelayRoom::kPassword, room.RoomPasswordLock);
  visit("levelId", room.LevelId);
  visit("matchingMinLevel", room.MatchingMinLevel);
  visit("matchingMaxLevel", room.MatchingMaxLevel);
  visit("matchingFightForce", room.MatchingFightForce);
  visit("matchingFightForceMax", room.MatchingFightForceMax);
  visit("creatorId", room.CreatorId, kFixed);
  visit("creatorName", room.CreatorName, kFixed);
  visit("battleMode", room.BattleMode);
  visit("difficulty", room.Difficulty);
  visit("roomStatus", room.RoomStatus);
  visit("guildId", room.GuildId);
  visit("aiPlayerNum", room.AiPlayerNum);
  visit("difficultyMode", room.DifficultyMode);
  visit("randomSeed", room.RandomSeed);
  visit("teamBattleType", room.TeamBattleType);
  visit("chapter", room.Chapter);
  visit("rank", room.Rank);
  visit("instanceRankType", room.InstanceRankType);
  visit("triedTier", room.TriedTier);
  visit("pvpMode", room.PvpMode);
  visit("scenceid", room.ScenceId, kFixed);
  visit("randomtime", room.RandomTime, kFixed);
  visit("randomenemypos", room.RandomEnemyPos, kFixed);
  visit("ranklevel", room.RankLevel, kFixed);
}

// A number that is absent, or was sent as text, becomes 0, so a field can't keep a stale value.
void Take(int32& field, const RelayProperty& property) { field = property.number.value_or(0); }
// What nobody could have typed is a lie, and would take long to lay out.
void Take(std::string& field, const RelayProperty& property) {
  constexpr size_t kLongest = 200;  // bytes
  // Longer text is dropped whole, not cut: 200 bytes stay, 201 leave an empty field.
  field = property.text && property.text->size() <= kLongest ? *property.text : "";
}
RelayProperty PropertyOf(int32 field) { return field; }
// Empty text is sent as a property without a value, and Take turns that back into empty text.
RelayProperty PropertyOf(const std::string& field) { return field.empty() ? RelayProperty() : RelayProperty(field); }

}  // namespace

Shared<CustomRoomProperty> CustomRoomProperty::Of(const RelayRoom& listed) {
  auto room = MakeShared<CustomRoomProperty>();
  room->CurRoomNum = listed.players;
  // The number of seats comes from outside, so it is held between 0 and the most a room can have.
  room->MaxRoomNum = std::clamp(listed.maxPlayers, 0, RelayRoom::kMostPlayers);
  // Fixed properties are taken as well here, since the room is being filled for the first time.
  EachProperty(*room, [&](const char* key, auto& field, bool = false) { Take(field, listed.properties.Or(key)); });
  // Has to follow the loop, which has just written the host's own claims into these two fields;
  // what the relay itself lists replaces them.
  room->RoomName = listed.name;  // whatever its host says
  room->CreatorId = std::to_string(listed.host);
  return room;
}

RelayProperties CustomRoomProperty::ToDictionary() const {
  RelayProperties properties;
  // A copy, because EachProperty wants a room it may change and this method is const. The numbers
  // of players and seats aren't in the table, so they aren't sent.
  auto room = *this;
  EachProperty(room, [&](const char* key, auto& field, bool = false) { properties[key] = PropertyOf(field); });
  return properties;
}

void CustomRoomProperty::ChangeRoomExtraProperty(const RelayProperties& changed) {
  EachProperty(*this, [&](const char* key, auto& field, bool isFixed = false) {
    // A name that isn't among the changes leaves its field alone, while one that is there without
    // a value resets it to 0 or to empty text. Changes to fixed properties are passed over
    // silently.
    if (auto* property = changed.Find(key); property && !isFixed) Take(field, *property);
  });
}

void CustomRoomProperty::SortRoom(std::vector<Shared<CustomRoomProperty>>& rooms, RoomSortType sortType,
                                  bool isAscending) {
  auto before = [sortType](const CustomRoomProperty& a, const CustomRoomProperty& b) {
    switch (sortType) {
      case RoomSortType::RoomName: return Lower(a.RoomName) < Lower(b.RoomName);
      case RoomSortType::RoomLevel: return a.MatchingMinLevel < b.MatchingMinLevel;
      case RoomSortType::RoomFightForce: return a.MatchingFightForce < b.MatchingFightForce;
    }
    return false;
  };
  // Descending order swaps the two rooms instead of negating the answer. With negation, two rooms
  // of equal level would each come before the other, which a sort doesn't allow.
  Sort(rooms, [&](auto& a, auto& b) { return isAscending ? before(*a, *b) : before(*b, *a); });
}
