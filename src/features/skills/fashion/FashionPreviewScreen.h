#pragma once
#include <optional>

#include "Forward.h"
#include "ui/Screen.h"
#include "ui/widgets/Show3DRoleModel.h"

class FashionPreviewScreenControl;

// The role in one fashion alone, for those who offer it.
class FashionPreviewScreen final : public Screen<FashionPreviewScreenControl> {
 public:
  static void ShowPreviewFashion(Ptr<Data::FashionInfo> fashionInfo);
  void UpdateShowFashionModel(Ptr<Data::FashionInfo> fashionInfo);
  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  std::optional<Show3DRoleModel> previewModel;
};
