#include "mvc/vo/player/PlayerBattleVO.h"

#include "mvc/vo/ladder/LadderBattleVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerVO.h"

namespace qm {

void BattleAdornment::layout(ByteForm& form) { form.i16(id).i16(team); }

namespace {
/// A count, then each record behind its key, which is a number.
template <class T>
void codeMap(ByteForm& form, HashMap<Ref<T>>& map) {
    int32_t count = std::min(map.size(), 127);
    form.i8(count);
    if (form.reading()) map = {};
    for (int32_t i = 0; i < count; ++i) {
        int32_t key = form.reading() ? 0 : toInt32(map.getKey(i));
        Ref<T> record = form.reading() ? Ref<T>() : map.getValueAtIndex(i);
        form.i8(key).part(record);
        if (form.reading()) map.push(toText(key), record);
    }
}
} // namespace

void PlayerBattleVO::layout(ByteForm& form) {
    form.i8(status).i8(team).i8(curRole).f32(x).f32(y).f32(z).i16(paintId).f32(invincibleTime);
    double armour = hujia;
    form.f32(armour);
    hujia = toInt32(armour);
    form.part(player);
    codeMap(form, packages);
    form.optional(ladder);
    codeMap(form, adornments);
    form.flag(c4Tool);
}

void LadderBattleVO::layout(ByteForm& form) {
    form.i16(fleeTimes).i8(matchType).f32(startTime).i16(killCnt).i16(deadCnt);
}

} // namespace qm
