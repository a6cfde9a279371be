#pragma once
#include <string>

#include "lang/Pointers.h"

class Texture2D;

// The picture of a PNG or JPEG file; absent when it is cut short, damaged or something else. A later one of the same
// name takes the place of the earlier.
Handle<Texture2D> ReadPicture(const std::string& name, std::string_view file);
