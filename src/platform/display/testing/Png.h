#pragma once
#include <string>

class Bitmap;

/// Writes the picture to a file; throws `IoError`.
void savePng(const Bitmap& bitmap, const std::string& path);
