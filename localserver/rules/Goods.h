#pragma once
#include <atomic>
#include <span>
#include <string_view>

#include "data/KnownIds.h"
#include "localserver/Session.h"

// What a role owns, pays and gets. Each change is pushed to the client at once: replies come behind it, so screens find
// the store as it is now.

namespace local {

inline constexpr int32 kMostLevel = 60;  // of a role; what lies above are extra levels

std::vector<Goods> ReadGoods(std::string_view text, char between = ';', char within = ',');  // "1001,500;9001,3"
std::string TextOf(const std::vector<Goods>& goods, char between = ';');                     // "1001:500;9001:3"

bool IsEquipment(int32 id);
int64 CountOf(const Role& role, int32 id);
bool HasRoomFor(const Role& role, const std::vector<Goods>& goods);  // all equipment and soul cores among them
bool HasRoomForCores(const Role& role, int32 count);
bool Pay(Session& session, const std::vector<Goods>& price);  // all of it, or nothing and false
// Returns what he has got for each of them, to be told: silk for clothes that he had.
std::vector<Goods> Grant(Session& session, std::vector<Goods> goods);
// Testers get whatever they ask for, their quests are done as soon as they say so, and all of the city opens to them.
// Players get what is theirs.
inline std::atomic<bool> isForTesters = false;
void Promise(Role& role, const std::vector<Goods>& goods);  // its client fetches them
void KeepPromises(Session& session);                        // made before its line was cut
void Endow(Role& role, std::span<const Goods> goods);       // without a word: nobody plays it yet
void Dress(Role& role);                                     // in the first piece it owns for each place
void SettlePieces(Role& role);                              // of another version
void Mail(Role& role, const char* from, const std::string& letter,
          std::span<const Goods> goods);                   // "x": x_title, x_text
int32 ExperienceToNext(const Proto::Com::RoleInfo& role);  // 0: there is no further level
void GrantExperience(Session& session, int32 amount);

Proto::Com::EquipInfo* FindPiece(Role& role, uint64 id);
void RemovePieces(Session& session, const std::vector<uint64>& ids);
void TellPiece(Session& session, const Proto::Com::EquipInfo& piece);  // it has changed
void TellRole(Session& session);                                       // its record has changed

}  // namespace local
