#pragma once
#include "lang/NamedEnum.h"

// Rows of the content that code knows by their numbers: each has one name here, for the game and for the server. While
// the content is built, ContentLinks looks for all of them in their tables.

#define KNOWN_IDS(Name, ...)                    \
  enum Name : int32 { __VA_ARGS__ };            \
  inline const EnumNames& NamesOf(Name) {       \
    static const EnumNames names(#__VA_ARGS__); \
    return names;                               \
  }                                             \
  static_assert(true)

KNOWN_IDS(KnownItem, kDiamonds = 1000, kGold, kSpiritSugar = 1020, kLowTicket = 1133, kHighTicket, kLowPiece,
          kHighPiece, kActivity, kHunYu, kSacrificeCoin, kRescueCoin, kSilverToken, kGoldenToken, kRingToken,
          kHandbookPage = 1310, kMarkOfPatrons, kSpiritIron = 2001, kVoidSand, kWhetstone, kWishingStone = 4016,
          kSkillPoint = 9001, kExperience, kCampExperience, kSeasonExperience, kTalentPoint, kGoldMedal = 10157,
          kSilverMedal, kCopperMedal, kCoreParcel = 10289, kGoldenCoreParcel, kTideShell = 10391);

KNOWN_IDS(KnownLevel, kPrologue = 1001, kFirstLevel = 1011, kBriarKingLevel = 1013, kKeeperLevel = 1023,
          kSluicemasterLevel = 1035, kTowerOfSkills = 8000, kMysteryRoom, kTowerOfTalents);

KNOWN_IDS(KnownGlobal, kStarsForFirstChest = 40015);  // the six other chests follow

KNOWN_IDS(KnownHero, kMaren = 1003, kGorran = 1006, kSable = 1009);
