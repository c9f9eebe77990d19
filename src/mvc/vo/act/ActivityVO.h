#pragma once
#include "platform/data/Xml.h"

namespace qm {

/// A button of an activity page.
class ActButtonVo : public Object {
public:
    // What a click does.
    static constexpr const char* TYPE_BUY = "buy";
    static constexpr const char* TYPE_GOTO = "goto";
    static constexpr const char* TYPE_STORE = "store";
    static constexpr const char* TYPE_FREE = "free";
    static constexpr const char* TYPE_EVIL = "evil";
    static constexpr const char* TYPE_LADDER = "ladder";
    static constexpr const char* TYPE_COMPETITION = "competition";
    static constexpr const char* TYPE_TEAM = "team";
    static constexpr const char* TYPE_SHOOTING = "shooting";
    static constexpr const char* TYPE_MAIL = "mail";
    static constexpr const char* TYPE_VIP = "vip";
    static constexpr const char* TYPE_CHARGE = "charge";
    static constexpr const char* TYPE_SAVE = "save";

    virtual void parserXml(const Xml& element);

    std::string name;
    std::string normal, over, down; // pictures of its states
    int32_t x = 0, y = 0;           // on the page, or on its tab's background
    std::string type;
    int32_t propId = 0; // buy
    std::string url;    // goto; of a tab the background
    int32_t page = 0;   // store: the main tab
};

/// A tab of an activity page, with a background and buttons of its own.
class ActTabVo : public ActButtonVo {
public:
    void parserXml(const Xml& element) override;

    int32_t bgX = 0, bgY = 0;
    std::vector<Ref<ActButtonVo>> btns;
    std::string getUrl() const, getUrl_backup() const;
};

/// A spot that shows a tip.
class ActTipVo : public Object {
public:
    void parserXml(const Xml& element);

    std::string name;
    int32_t x = 0, y = 0;
    std::string url; // picture
    std::string tip;
};

/// A page of the activity screen.
class ActivityVO : public Object {
public:
    void parserXml(const Xml& element);

    int32_t platform = 0; // edition
    std::string name;     // key of its text
    std::string url;      // picture
    bool isNew = false;
    std::vector<Ref<ActTabVo>> tabs;
    std::vector<Ref<ActButtonVo>> btns;
    std::vector<Ref<ActTipVo>> tips;
};

/// A gift that a promotion code unlocks.
class CodeGiftVO : public Object {
public:
    void parserXml(const Xml& element);

    int32_t platform = 0;
    std::string name;
    int32_t type = 0;
    std::vector<std::string> id;
};

} // namespace qm
