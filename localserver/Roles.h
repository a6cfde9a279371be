#pragma once
#include <map>
#include <string>
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"
#include "localserver/Disk.h"
#include "localserver/rules/Duels.h"
#include "localserver/rules/Events.h"
#include "localserver/rules/Gods.h"
#include "localserver/rules/LevelEvents.h"
#include "localserver/rules/Luck.h"
#include "localserver/rules/Social.h"
#include "localserver/rules/TeamBattles.h"
#include "localserver/rules/Trial.h"
#include "net/records/CustomerService.h"
#include "net/records/Guild.h"
#include "net/records/Mail.h"
#include "net/records/Quests.h"
#include "net/records/SkillLinks.h"
#include "net/records/SoulCoreGrowth.h"

namespace local {

struct Goods {
  int32 id = 0, count = 0;  // of the tables of items, equipment and runes
  bool operator==(const Goods&) const = default;
  void Fields(FieldList& f) { f("id", id)("count", count); }
};

// Dice multiply what lies in a chest. Until the next one is opened, or the level won, they can be thrown again.
struct Diced {
  int32 chest = 0;
  std::vector<Goods> goods;
  std::vector<int32> dice;
  int32 throws = 0;  // again: each costs one of the treasures that a hero carries
  void Fields(FieldList& f) { f("chest", chest)("goods", goods)("dice", dice)("throws", throws); }
};

// A level that a role has entered.
struct Run {
  std::string id;
  int32 level = 0, difficulty = 1;
  std::vector<Goods> goods;   // what a victory brings
  std::vector<Goods> spoils;  // what treasures bring that the hero has carried to its end
  std::vector<int32> chests;  // that are still closed
  std::vector<int32> drops;   // groups of goods that its battles still leave on the ground
  Diced diced;                // what the last open one holds
  int32 graves = 0;           // whose dead haven't been beaten yet
  bool hasAbyss = false;      // one of the graves leads deeper
  bool hasInvader = false;    // another player has been named who breaks in
  std::vector<uint64> met;    // players whose likenesses were named for it
  bool hasBoss = false;       // one who guards a treasure can still be challenged
  int32 helpers = 0;          // members of the guild who fight against that boss
  int32 soul = 0;             // of a boss whose fate is still open: its row
  std::vector<Goods> ofSoul;  // what it has left
  int32 rank = 0;             // the floor of a ranked level
  int32 nest = 0;             // of a team battle: its row. Such a level ends by the rules of team battles alone
  int64 since = 0;            // when it was entered; Unix time, s
  int64 time = 0;             // ms, as the client says at its end
  bool isWon = false;         // the last wave is beaten
  bool isPassed = false, isFirst = false;
  bool isHelpPaid = false;     // the reward for having helped or disturbed somebody in a ranked level
  int32 tower = 0, floor = 0;  // of the endless cloister
  void Fields(FieldList& f) {
    f("id", id)("level", level)("difficulty", difficulty)("goods", goods)("spoils", spoils)("chests", chests);
    f("drops", drops)("diced", diced);
    f("graves", graves)("hasAbyss", hasAbyss)("hasInvader", hasInvader)("hasBoss", hasBoss)("helpers", helpers);
    f("soul", soul)("rank", rank)("nest", nest)("time", time)("isWon", isWon)("isPassed", isPassed);
    f("isFirst", isFirst)("isHelpPaid", isHelpPaid)("tower", tower)("floor", floor)("since", since);
    f("met", met)("ofSoul", ofSoul);
  }
};

// How often a role has bought something in one day, week or month, which has this number; 0: ever.
struct Purchase {
  int64 count = 0;
  int32 span = 0;
  void Fields(FieldList& f) { f("count", count)("span", span); }
};

// What a role has done today for its guild and against the enemies.
struct GuildDay {
  int32 day = 0, plunders = 0;
  bool hasGrace = false, hasBox = false;  // claimed
  bool hasPlundered = false;              // ever
  GuildMemeberCurState seen;              // what the guild sees the hero do; not kept
  void Fields(FieldList& f) {
    f("day", day)("plunders", plunders)("hasGrace", hasGrace)("hasPlundered", hasPlundered)("hasBox", hasBox);
  }
};

// The spirits that follow a hero.
struct GhostGods {
  int32 chosen = 0;          // comes along into fights; 0: the first one
  Map<int32, int32> levels;  // of those that have been fed
  void Fields(FieldList& f) { f("chosen", chosen)("levels", levels); }
};

// All that the server keeps of a role. Most of it is kept as the very messages that tell the client about it.
struct Role {
  std::string account;
  Shared<Proto::Com::RoleInfo> info;
  Shared<Proto::CS::GetItemRes> bag;
  Shared<Proto::CS::GetEquipRes> worn;  // with the pieces in the bag
  Shared<Proto::CS::GetRuneRes> runes;
  Shared<Proto::CS::HandbookInfoRes> handbook;
  Shared<Proto::DB::AccFashionInfo> fashions;  // of the whole account: its oldest role keeps them
  SoulcoreBagInfoRes soulCores;                // and their places on skills
  SkillLinkInfo_ skillLinks;
  Map<int32, SkillLeafInfo> skillLeaves;  // those that have been raised
  GhostGods ghosts;
  Shared<Proto::CS::GetTopTreeInfoRes> talents;
  std::array<Shared<Proto::CS::InstanceGetByTypeRes>, 3> chapters;  // by difficulty, from 1
  Map<std::string, int64> idleSince;                                // Unix time, s, by "difficulty,chapter"
  Map<std::string, std::string> archives;                           // texts of the client's, by their kind

  int32 day = 0;         // on which it was played last
  int32 laterDay = 0;    // on which it was played before the clock went back; 0: it hasn't
  int32 lastNotice = 0;  // of rules/Notices.h that it knows
  ResQuestInfoList quests;
  int32 questDay = 0;  // of the daily ones
  Shared<Proto::CS::ResPassportInfo> passport;
  int32 passportDay = 0;
  int32 calendarDay = 0;  // on which it has taken the calendar's reward last
  Events events;
  Shared<Proto::CS::GetQuestRes> tasks;
  Shared<Proto::CS::AchievementInfoTrap> achievements;

  Map<std::string, Purchase> purchases;
  GuildDay guildDay;

  Trial trial;

  Draws draws;  // of soul cores
  Lotteries lotteries;
  std::vector<Goods> promised;  // that the client is about to fetch; what it is about to pay is below 0
  Duels duels;
  Floors floors;
  Gods gods;

  Shared<Proto::CS::WashAttrEquipRes> washed;  // what the last wash offers, until one is kept
  uint64 washedPiece = 0;

  std::vector<FeedbackChatMessage> feedback;  // to the people who run the game, the newest first

  Shared<Proto::Com::HeadIconNetInfo> heads;  // what he shows of himself; 0: what he began with
  std::vector<int32> talkGifts;               // that people of the city have given the hero
  std::vector<uint64> applauded;              // roles in the hall of fame

  TeamBattles teamBattles;
  std::array<Map<int32, int32>, 2> climbs;  // of the two towers: ms that a floor has taken
  int32 climbSeason = 0;                    // in which that was
  std::array<int32, 2> coins = {};          // of sacrifice and of rescue, this season
  int32 coinSeason = 0;

  Run run;  // the last one
  LevelEvents levelEvents;
  int32 runs = 0;
  int32 lastId = 0;  // of items, pieces, runes, soul cores, clothes and mails: one counter for all

  std::vector<MailBean> mails;

  Social social;

  std::map<std::string, std::string> unknown;  // lines of its file that a newer server has written

  Role();
  std::string Write() const;
  bool Read(const std::string& text);  // false when a line is damaged

 private:
  template <class Visitor>
  void EachLine(Visitor visit);
};

bool IsHero(int32 job);  // that a role can have; styles are none

// The roles of all accounts. Each has a file of its own.
class Roles {
 public:
  explicit Roles(Disk& disk);
  Role& Create(const std::string& account, const std::string& name, int32 job);          // it owns what new roles own
  Role& Add(uint64 id, const std::string& account, const std::string& name, int32 job);  // it owns nothing
  Role* Find(uint64 id);                                                                 // null when there is none
  Role* Find(const std::string& name);  // in capital letters or small ones
  std::vector<uint64> All() const;
  std::vector<Role*> Of(const std::string& account);  // the oldest first
  void Delete(uint64 id);
  void Save(uint64 id);  // if something has changed

 private:
  Disk& disk_;
  uint64 last_ = 10000;  // id ever given; old records of the client hold ids in 31 bits
  std::map<uint64, Role> roles_;
};

}  // namespace local
