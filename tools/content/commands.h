#pragma once
#include <string>
#include <vector>

using Words = std::vector<std::string>;

// One file each; they give back the exit code of the program.
int build(const Words& words);
int check(const Words& words);
int gallery(const Words& words);
int show(const Words& words);
