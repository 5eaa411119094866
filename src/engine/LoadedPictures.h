#pragma once

#include <string>
#include <vector>

// What Texture::Load has read and somebody still holds, by name: it tells whether matches leave pictures behind.
std::vector<std::string> LoadedPictures();
