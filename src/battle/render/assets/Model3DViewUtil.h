#pragma once
#include "platform/core/List.h"
#include "platform/scene/Vector3.h"

#include <map>
#include <string>

class Bitmap;
class ByteArray;
class Camera;
class Material;
class Mesh;
class Node3D;
class Skin;

namespace qm {

class QMBattleChaShowAnimation;
class WeaponVO;

/// Renders an idle character, or a weapon alone, into bitmaps for the lobby's screens. Call `render` in each frame,
/// because assets may still be loading and the character moves. The bitmaps' background is exactly 0xFF000000, so that
/// callers can make it transparent.
class Model3DViewUtil : public Object {
public:
    static constexpr int32_t WEAPON = 1, CHARACTER = 2;
    Model3DViewUtil();
    ~Model3DViewUtil() override;

    /// `id`: the weapon or character to show. Does nothing if the preview is already complete (`initComplete`).
    bool init(int32_t type, const std::string& id, int32_t width, int32_t height, double cameraDist = 50,
              double viewScale = 0.5);
    bool update(); // builds what is loaded, and returns whether everything is built
    bool initComplete = false;
    /// Draws the model, rotated by these angles. Returns a transparent bitmap of 100 x 100 while there is nothing to
    /// show.
    Ref<Bitmap> render(double rotX, double rotY, double rotZ);
    /// Whether something that the preview needs is still missing.
    bool isLoading() const;
    double resolution = 1; // stage pixels per unit of the `width` and `height` passed to `init`
    int32_t fineness = 1;  // supersampling: bitmap pixels per stage pixel, horizontally and vertically
    void dispose() {}

    // --- Changes, which show in the next bitmap ------------------------------------------------------------------
    void setChaId(const std::string& id);
    void setChaTeam(int32_t team);
    void setChaWeaponId(const std::string& id); // "": none
    void setAdornments(const List<int32_t>& ids);
    const List<int32_t>& adornments() const { return _adornments; }

private:
    bool buildCharacter(), buildWeapon(), buildAdornments();
    void dropWeapon();
    void addWeapon(const Mesh& mesh, const Ref<Material>& material);
    void fitWeapon(const WeaponVO& weapon);
    bool wear(int32_t id);
    void hangWeapons();
    void applyChanges();
    void animate();
    Ref<Bitmap> draw();

    int32_t _type = 0;
    std::string _id, _chaWeaponId = "301", _chaName;
    int32_t _width = 100, _height = 100, _chaTeam = 1;
    double _cameraDist = 300, _viewScale = 0.5;
    bool _chaChanged = false, _chaWeaponChanged = false, _adChanged = false;
    bool _isAttached = false, _chaComplete = false;
    List<int32_t> _adornments;

    Ref<Node3D> _container, _turned, _model; // `_container` holds the camera and `_turned`, which rotates the model
    Ref<Camera> _camera;
    Ref<Skin> _chaHeadSkin, _chaUpSkin, _chaLowSkin, _chaWeaponSkin, _chaWeaponSkin_l;
    Ref<QMBattleChaShowAnimation> _upperAnimation, _lowerAnimation;
    std::map<std::string, Ref<Node3D>> _adornmentModels; // the models by the joint to which they are attached
    Ref<ByteArray> _renderData;
};

} // namespace qm
