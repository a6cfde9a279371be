#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "show/Pixels.h"

class Recording;
class Window;

// Plays a text of what a player does, by the game's time, and saves pictures on the way:
//
//   scene Shore01            open a scene
//   fight Shore01 3          the hero there, before three thornlings
//   fight Shore01 2 2008 900 6   before two others, by their monster_property, with so much health, so far away
//   screens                  what the interface shows is seen again, which "scene" and "fight" hide
//   open MailScreen          a screen by its class; "close MailScreen" closes it again
//   back                     the arrow of the title bar
//   wait 0.5                 s; "await MainCityScreen" until it is open, "await Falk" until that stands somewhere
//   click btnClaim           with the mouse, by its name, with those above it (items/0/btnItem), or the text on or
//   beside
//                            it, or at a place: click 640 360
//   drag 640 360 400 360     with the mouse, from there to there
//   obey 3                   does what the tutorial shows, for 3 s; "untaught": it shows no more, as in a "fight"
//   stand GuildDoor 0 -2     the hero, so far from a thing in the scene
//   press w 1.2              hold a key, s; also padA and its like on a gamepad, crossUp, stickUp (the left one)
//                            and lookUp (the right one); padLB+lookUp are held together
//   blow 0.4                 until a monster's blow has come so far
//   use i                    a skill of the hero that has no button
//   health 0.2               so much of the hero's life is left
//   wear 5504 1              the hero has a weapon of the wardrobe, in his second style
//   have 3201 20             so many of an item
//   type Hello
//   battle won               the hero fights by itself until nobody is left
//   fell InstanceResultScreen  foes fall as they come, and he goes on to the next, until that opens, or for so many s
//   picture mail             writes mail.png
//   listen fight             writes what is heard from now on to fight.wav, until another "listen" or the road's end
//   tell hero                where it stands; "camera", or the name of anything else, or what a click at 640 360 hits
//   camera 0 2 -6 0 1 0 50   from where, to where, how wide
//   figure PATH 0 3 180 standby   somebody to look at: place, turn, movement; "hold PATH" gives him something
//   cut                      all connections are lost
//   measure                  prints memory and the time that frames have taken
//   walk tools/journeys/veteran.txt   another road first
//   repeat 20                all that follows, so often
class Road {
 public:
  Road(Window& window, std::string folder);
  ~Road();
  // Gives up at the first line that can't be done, with a picture of that moment.
  void Play(const std::string& text, const std::string& name);
  void Wait(float seconds);                  // unseen: only pictures are drawn
  std::vector<std::string> pictures, empty;  // written so far; those that show nothing
  void SaveSheet() const;                    // all of them, small, in one
  std::function<void()> cut;                 // loses all connections
  std::function<void()> favour;              // the server gives whatever is asked for from now on
  bool tellsFaults = false;                  // of the texts on each picture
  std::vector<std::pair<int, int>> sizes;    // of displays: each picture is taken on all of them

 private:
  friend struct RoadSteps;
  void Play(const std::vector<std::string>& lines, size_t first, const std::string& name);
  void SavePictures(const std::string& name);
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
