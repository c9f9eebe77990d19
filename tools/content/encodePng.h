/*
 * Declares the encoder that turns a bitmap into PNG bytes.
 */
#pragma once
#include <string>

class Bitmap;
std::string encodePng(const Bitmap& bitmap);
