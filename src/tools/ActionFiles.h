#pragma once
#include <functional>
#include <string>

// Action files of the starter say what they share only once:
//   <actionEditor like="hero">                     also has what stands in hero.xml, and in what that is like, and not here
//     <pattern name="blow"> events </pattern>      stands for its events, with the values of whoever names it:
//     <eventItem name="attack01"> <blow hurt="1"/> </eventItem>      1 for {hurt}
// `read` gives the text of another file by its name. Gives up on what doesn't exist.
std::string CompleteActions(const std::string& text, const std::function<std::string(const std::string&)>& read);

// Minds do so, too: <StateMachine like="foe"> also has the states of foe.xml, and of what that is like. Where both have
// one, as with stateany, it does and leads what the other says first, and has the attributes that only the other names.
// Who says himself where he begins begins nowhere else.
std::string CompleteMind(const std::string& text, const std::function<std::string(const std::string&)>& read);

// Scripts and places of levels, too: <levelController like="Fen01"> also has what that level's file has under names that
// this one doesn't use. Several levels are parted by blanks. `read` gives the file of the same name in another level.
std::string CompleteLevel(const std::string& text, const std::function<std::string(const std::string&)>& read);
