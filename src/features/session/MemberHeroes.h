#pragma once
#include <vector>

#include "Forward.h"
#include "engine/scene/Maths.h"
#include "lang/Lang.h"

class EntityBase;
class EntityPlayerMain;
class NetworkRoleData;
class NetworkUserData;
class SceneObject;
enum class PvpAttrType : int32;

// What all modes of battles between members do alike with their heroes.
namespace MemberHeroes {

inline constexpr PvpAttrType kOwnStrength{1};
using Loaded = Action<Handle<SceneObject>, Handle<Object>>;

// Host: a hero object for every member, in the order in which they came. The mode may add first values.
void SpawnAll(Action<NetworkRoleData&, NetworkUserData&> fill = nullptr);

// This client's copy of a hero whose object has come; its model comes once it is filled. The own one becomes the main
// player, with camera and input.
Handle<EntityPlayerMain> Make(bool isOwner, Handle<SceneObject> playerObj, Loaded loaded);

// By its player's role: its strength, as the player has it or as duels want it, and for a new one also its look.
void Fill(EntityPlayerMain& hero, const NetworkUserData& player, PvpAttrType mode = kOwnStrength);
void Arm(EntityPlayerMain& hero, const Proto::CS::OtherRoleInfoRes& role, PvpAttrType mode = kOwnStrength);

// A member's hero; absent as long as he has none here.
Handle<EntityPlayerMain> Of(uint64 client);

// Whose model this is. Absent when he has left while it was loading: then it goes, too.
Handle<EntityPlayerMain> OfModel(const std::vector<Handle<EntityPlayerMain>>& heroes, Handle<SceneObject> model);

// The own hero's model is there: the level is set up around it.
void StartLevel(Handle<EntityPlayerMain> hero);

// Another's model is there: it fights, with a bar above it. Camps are the mode's.
void JoinFight(EntityPlayerMain& hero);

// The room goes while the result of a level is still to come, or shown, or while he fights on: the own hero stays there
// without it.
void KeepOwn(bool fightsOn = false);

// The light on his edges that says whether he is a friend.
inline constexpr Color kFriend{0, 1, 1, 1 / 255.0f}, kEnemy{1, 0, 0, 1 / 255.0f};
void ShowSide(EntityPlayerMain& hero, Color light);

// The level's start points, shuffled alike for all who know the seed: everybody places his own hero.
std::vector<Handle<SceneObject>> StartPoints(int32 seed);
void Place(EntityBase& hero, const std::vector<Handle<SceneObject>>& points, size_t index);

}  // namespace MemberHeroes
