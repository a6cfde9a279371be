/*
 * Brings up the game's own widget root before each test and lets frames run until its dialog
 * screen is there, so that a test can open screens at once.
 */
#include "tests/ui/GameUI.h"

#include "content/ResourceManager.h"
#include "ui/dialogs/PopDialogScreen.h"

void GameUI::SetUp() {
  StarterContent::SetUp();
  OpenTop();
}

void GameUI::OpenTop() {
  ResourceManager::Instance()->LoadResource("Prefab/UI/$CommonScreen/GameUIRoot.prefab",
                                            [](Shared<ResLoadParams>, Handle<Object> loaded) {
                                              auto top = loaded.As<SceneObject>()->Copy();
                                              top->SetActive(true);
                                            });
  // Fifty frames of 0.02 make at most one second of waiting.
  for (int frames = 0; frames < 50 && !GameUIRoots::Get<PopDialogScreen>(); frames++) World::Advance(0.02f);
  ASSERT_TRUE(GameUIRoots::Get<PopDialogScreen>());
}
