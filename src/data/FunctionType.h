#pragma once
#include "lang/NamedEnum.h"

// Functions that open as the role progresses.
NAMED_ENUM(FunctionType, None, EquipStrength, Skill, Mail, Role, Spirits, TTOB = 7, EndlessCloister, COG, WorldTree,
           Compound, Fashion, InLay, GemPlate, Compose = 21, Achievement, COGQuick, COGSingle, Role1002Open = 26,
           BetterGemOpen = 28, WorldChange = 30, WanFa, GuildSystem, QuestSystem, Shop, Friend, Converse, DailyQuest,
           ChapterQuest, WorldChat, GuildChat, CampChat, FriendChat, SkillLink = 110, SkillTree, EquipPosSix, SoulCore,
           EquipPosEight = 115, SoulCoreAdvance, JobChange, AdvForging, WashEquip, EquipPosTen, SoulCoreSublime,
           LegForging, MasterForging, LandOfLust, SoulOfSecrtArea, TreasureOfSecrtArea, MonsterDispatch, MonsterFight,
           RuneResharpen, Rune, SoulCoreAwaken, DrawCard, SoulcoreShop, ShopTad01, ShopTad02, ShopTad03, ShopTad04,
           ExchangeShop, FashionSystem, Job1Open, Job2Open, NutralMode, PVP, Teambattle, Event, MultiPlay, YLN_Job1Open,
           YLN_Job2Open, RecommendFunc, RankFunc, Handbook, Camp, Storage, WorldTreeProgress, Passport,
           ActivityCalendar, ExLvAdvForging, ChangeHardMode, FunctionTips, BreachShortcut, EquipStrength2,
           EquipStrength3, EquipPosLife, EquipPosRelic, RecCollocate, RuneWords = 170, TopTalent = 175, LuckyDrawRefrsh,
           SkillUpResetOpen, ChargeReward, Max);
