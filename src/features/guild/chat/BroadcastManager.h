#pragma once
#include <deque>
#include <string>
#include <vector>

#include "core/Singletons.h"

class Label;
class Sprite;

// A text that runs through a strip.
class MovingLabel final : public Component {
 public:
  float SetText(const std::string& text);  // how wide it is
  void StartTween(float startX, float endX, float duration, int32 playTimes);

 private:
  Routine PlayTween(float startX, float endX, float duration, int32 playTimes);
};

struct MovingMessageServer {
  std::string Message;
  int32 Priority = 0, PlayTimes = 1;  // 2 goes first, then 1, then 0
};
struct MovingMessageLocal {
  std::string Key;  // of its text
  int32 Id = 0;
  float AppearRate = 0;  // of all together 1
};

// The bar on which announcements run through: a strip for those of the server, and one on which the game's own come up
// now and then while the player is in the city.
class BroadcastManager final : public BehaviorSingleton<BroadcastManager> {
 public:
  void PushServerMessage(const std::string& text, int32 priority, int32 count);
  void TakeBack(const std::string& text);  // it doesn't hold any more
  void LoadAllLocalMessage();              // those of the notice table
  void ShowBroadcast(bool show);
  void ClearAllMovingMessages();

  void Awake() override { AwakeDontDestroyOnLoad(); }
  void Start() override;

 private:
  struct Lane {
    Handle<SceneObject> section;
    Handle<Sprite> strip;
    Handle<MovingLabel> label;
    bool isPlaying = false;
    bool IsReady() const { return !isPlaying && section && strip && label; }
    float Play(const std::string& text, int32 times);  // s for each time
    void End();
  };
  void ResetBroadcast();
  void BindUIComponents();
  void ListeningServerMessage();
  void PlaceServerMessage();
  void LocalMessageHandle();
  std::deque<MovingMessageServer>* FirstQueue();
  Routine PlayServerMessage();
  Routine PlayLocalMessage();
  const MovingMessageLocal& DrawLocalMessage() const;
  void FollowLanguage();

  std::deque<MovingMessageServer> serverMessageList[3];  // by priority
  std::vector<MovingMessageLocal> localMessageList;
  std::string runningKey_, running_;  // of the game's own, and of the server
  Handle<RoutineRun> run_;            // of the server's
  Lane server_, local_;
  Handle<SceneObject> broadcastGo;
};
