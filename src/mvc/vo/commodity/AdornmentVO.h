#pragma once
#include "mvc/vo/commodity/EquipmentVO.h"

namespace qm {

/// A piece of a character's look. Its model has a male and a female piece, and may be shared by several adornments.
class AdornmentVO : public EquipmentVO {
public:
    static Ref<AdornmentVO> valueOfXML(const Xml& row);
    static Ref<AdornmentVO> getData(const Ref<EquipmentInfo>& info); // none for an unknown id

    std::string mc;     // the shared model
    std::string anchor; // node at which it hangs, in its own model and in the character's

    std::string getNanModelName() const { return modelName() + "_nan"; } // inside the bundle
    std::string getNvModelName() const { return modelName() + "_nv"; }
    std::string getNanName() const { return name + "_nan"; } // of this adornment, once loaded
    std::string getNvName() const { return name + "_nv"; }

    std::string materialVersion() const, modelVersion() const;
    std::string materialUrl() const, backupMaterialUrl() const;
    std::string modelUrl() const, backupModelUrl() const;

private:
    std::string modelName() const { return mc.empty() ? name : mc; }
};

} // namespace qm
