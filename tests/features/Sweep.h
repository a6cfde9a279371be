#pragma once
#include <functional>
#include <vector>

#include "features/items/GetItemScreen.h"
#include "net/Frame.h"
#include "tests/features/Growth.h"
#include "ui/UINetWaitting.h"

// What a page asks the server for, and the code of the answer.
struct Question {
  int32 type, reply;
  std::function<void()> ask;
};

// Each answer comes empty, as a refusal, and after its screen has closed. Nobody may be left waiting.
inline void Sweep(LocalServer& server, const std::function<void()>& open, const std::function<void()>& close,
                  const std::vector<Question>& list) {
  const std::string empty(4, '\0'), refused("\1\0\0\0", 4);  // return codes
  for (const Trouble& trouble : {Trouble{.body = empty}, Trouble{.body = refused}, Trouble{.delay = 0.1}})
    for (auto& [type, reply, ask] : list) {
      SCOPED_TRACE(std::to_string(type) + "/" + std::to_string(reply));
      auto answers = [&, word = frame::CommandWord(type, reply)] { return std::ranges::count(server.Sent(), word); };
      open();
      const auto before = answers();
      server.Disturb(type, reply, trouble);
      ask();
      if (trouble.delay > 0) close();
      EXPECT_TRUE(Play([&] { return answers() > before; }));
      Play([] { return false; }, trouble.delay + 0.05);
      GameUIRoots::CloseCurrentDialog();
      GameUIRoots::Close<GetItemScreen>();
      if (trouble.delay == 0) close();
      // What an answer leads to may still be on its way.
      auto wall = GameUIRoots::Instance->object->GetBelow<UINetWaitting>(true)->goBoxCollider;
      EXPECT_TRUE(Play([&] { return !wall->ActiveInHierarchy(); }, 2));  // it gives up after 15 s
    }
}
