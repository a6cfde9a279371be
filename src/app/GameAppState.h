/*
 * Numbers the application's states in groups whose order other code compares, as in "state >=
 * MainCity".
 */
#pragma once

#include "lang/Lang.h"

// Counting on, AppAllReady is 8 and ReLogin 14.
NAMED_ENUM(GameAppState, None = 0,
           // Loading, in this order
           PlatformSDKInit = 1, ConfigServer, Patch, AppInfoInit, AppInfoCheck, AppDataInit, PlatformSDK, AppAllReady,
           // Entrance
           ShowLogo = 9, SelectRole, CreateRole, StoryLevel, Login, ReLogin,
           // In the world
           MainCity = 15, Map3D, BattlePVE, BattlePVP, BattleGVG, WorldBoss, BattleCOG, GuildMySpace3D, GamePause,
           BattleCOGOffline, GuildCamp);
