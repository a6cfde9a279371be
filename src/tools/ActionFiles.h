#pragma once
#include <functional>
#include <string>

// Action files of the starter say what they share only once:
//   <actionEditor like="hero">                     also has what stands in hero.xml, and in what that is like, and not here
//     <pattern name="blow"> events </pattern>      stands for its events, with the values of whoever names it:
//     <eventItem name="attack01"> <blow hurt="1"/> </eventItem>      1 for {hurt}
// `read` gives the text of another file by its name. Gives up on what doesn't exist.
std::string CompleteActions(const std::string& text, const std::function<std::string(const std::string&)>& read);

// Minds do so, too: <StateMachine like="foe"> also has the states of foe.xml. Where both have one, as with stateany, it
// leads where the other does first.
std::string CompleteMind(const std::string& text, const std::function<std::string(const std::string&)>& read);
