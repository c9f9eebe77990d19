/*
 * Lets callers drive the channel screen without knowing its class: one group of methods switches
 * the page, another hands over the data for it. Data and page are set by separate calls, so
 * filling a page does not by itself imply showing it.
 */
#pragma once
#include "platform/core/List.h"

namespace qm {

struct ChannelInfo;
struct EtBgtR;
struct GlCInfRe;

/// The desktop channel screen. Every implementation is also an event dispatcher.
class IChannelView {
public:
    using Halls = List<Ref<ChannelInfo>>;
    virtual ~IChannelView() = default;
    // Closing is a step of its own, separate from the destructor, as other references may still
    // hold the view.
    virtual void destroy() = 0;
    virtual void showNormal() = 0;
    virtual void resetTabBtn(int32_t channelType) = 0;
    virtual void showLadder() = 0;
    virtual void showEvil() = 0;
    virtual void showTeam() = 0;
    virtual void setNormalData(const Halls& list) = 0;
    virtual void setEvilData(const Halls& list) = 0;
    virtual void ladderShowDynamicInfo(const Ref<GlCInfRe>& info) = 0;
    virtual void evilClickItem(const Ref<ChannelInfo>& info, int32_t index) = 0;
    virtual void normalClickItem(const Ref<ChannelInfo>& info, int32_t index) = 0;
    virtual void teamZone(const Ref<EtBgtR>& reply) = 0;
    virtual int32_t channelTabIndex() const = 0; // 0 free, 1 ladder, 2 infection
};

} // namespace qm
