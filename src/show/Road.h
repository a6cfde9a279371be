#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "show/PngFile.h"

struct Recording;
class Window;

// Plays a text of what a player does, by the game's time, and saves pictures on the way:
//
//   scene Shore01            open a scene
//   fight Shore01 3          the hero there, before three thornlings
//   open MailScreen          a screen by its class; "close" closes it again
//   wait 0.5                 s; "await MainCityScreen" until it is open, "await Falk" until that stands somewhere
//   click btnClaim           by the name of the object or the text on it, or by a place: click 640 360
//   untaught                 no tutorial from now on
//   stand GuildDoor 0 -2     the hero, so far from a thing in the scene
//   press w 1.2              hold a key, s
//   blow 0.4                 until a monster's blow has come so far
//   use i                    a skill of the hero that has no button
//   health 0.2               so much of the hero's life is left
//   type Hello
//   battle won               the hero fights by itself until nobody is left
//   fell InstanceResultScreen  foes fall as they come, until that opens
//   picture mail             writes mail.png
//   listen fight             writes what is heard from now on to fight.wav, until another "listen" or the road's end
//   repeat 20                all that follows, so often
//
// src/HOWTO.md lists all there is.
class Road {
 public:
  Road(Window& window, std::string folder);
  ~Road();
  void Play(const std::string& text, const std::string& name);  // gives up at the first line that can't be done
  void Wait(float seconds);                                     // unseen: only pictures are drawn
  std::vector<std::string> pictures, empty;                     // written so far; those that show nothing
  void SaveSheet() const;                                       // all of them, small, in one
  std::function<void()> cut;                                    // loses all connections

 private:
  friend struct RoadSteps;
  void Play(const std::vector<std::string>& lines, size_t first, const std::string& name);
  void SavePicture(const std::string& name);
  void Listen(const std::string& name);  // without one: no more
  Window& window_;
  std::string folder_;
  std::vector<Pixels> small_;
  std::unique_ptr<Recording> recording_;
  struct {
    double total = 0, longest = 0;  // ms
    int32 count = 0;
    void Add(double time) { total += time, longest = std::max(longest, time), count++; }
  } frames_;
};
