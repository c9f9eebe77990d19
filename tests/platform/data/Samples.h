/*
 * Declares a few small record classes whose members cover the kinds of value that filling, copying
 * and logging have to deal with, from numbers and optional text to lists of lists.
 */
#pragma once
#include "platform/data/Record.h"

/// Described classes that the tests of this folder share.
struct Weapon : Record {
    int32_t id = 0;
    std::string name;
    int loaded = 0; // how often filled() ran; not described
    void filled() override { ++loaded; }
    RECORD(Weapon, (Record), (id, name))
};

struct Sniper : Weapon {
    double zoom = 0;
    RECORD(Sniper, (Weapon), (zoom))
};

struct Bag : Record {
    bool open = false;
    uint32_t size = 0;
    ProtectedInt coins;
    ProtectedUint gems;
    ProtectedNumber weight;
    std::optional<std::string> note;
    Secret pin;
    Value extra;
    Xml config;
    Ref<ByteArray> bytes;
    Ref<Weapon> best;
    List<Ref<Weapon>> weapons;
    List<int32_t> slots;
    List<List<std::string>> tags;
    List<Value> mixed;
    // The order here is also the order in the log text, which RecordTest.cpp compares.
    RECORD(Bag, (Record),
           (open, size, coins, gems, weight, note, pin, extra, config, bytes, best, weapons, slots, tags, mixed))
};

struct Gift : OpenRecord {
    int32_t id = 0;
    RECORD(Gift, (OpenRecord), (id))
};
