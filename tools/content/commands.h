#pragma once
#include <string>
#include <vector>

using Words = std::vector<std::string>;

// The program's commands, one file each. They return its exit code.
int build(const Words& words);
int check(const Words& words);
int gallery(const Words& words);
int show(const Words& words);
