#pragma once
#include "fx/post/ShaderFilter.h"

// Mixes the colours of what a camera sees, for a while.
class Vistaform_Colors_Adjust_PreFilters2 final : public TimedFilter {
 public:
  enum class filters : int32 { Kyv_JXSB, Kyv_JXSB_Role02 };
  Vistaform_Colors_Adjust_PreFilters2() : TimedFilter("Vistaform/Colors_Adjust_PreFilters") {}
  filters filterchoice = filters::Kyv_JXSB;
  float FadeFX = 1;

 private:
  void SetValues(Material& material, const RenderTexture& source) override;
};
