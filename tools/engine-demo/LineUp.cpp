/*
 * Poses figures by a text file and saves one picture of them all. Each line, up to a "#", either
 * sets the camera or describes one figure, and LineUp::add() loads what that figure needs into
 * Stock, builds it and hangs it under the root. The names in Stock are the same for each figure,
 * so one has to be complete before the next line is read. Drawing happens once, after the last
 * line.
 */
#include "platform/display/testing/Png.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Clock.h"
#include "platform/scene/Camera.h"
#include "platform/scene/effects/Sprite3D.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Lights.h"
#include "tools/engine-demo/Demo.h"
#include "tools/engine-demo/Drawing.h"
#include "tools/engine-demo/Figure.h"
#include "tools/engine-demo/RenderSide.h"
#include "tools/engine-demo/Scene.h"
#include "tools/engine-demo/Stock.h"
#include "tools/models/Models.h"
#include "tools/models/Sources.h"

#include <fstream>
#include <numbers>

namespace demo {

void addDaylight(Node3D& root) {
    Ref<DirectionalLight> sun = make<DirectionalLight>(0xFFF1D6, 0.8);
    // For a directional light only the direction counts: towards -x and +y, and mostly down.
    sun->lookAt(-600, 400, -1400);
    root.addChild(sun), root.addChild(make<AmbientLight>(0xFFF1D6, 0.55));
}

/// "one/other"; the other one may be missing.
static std::pair<std::string, std::string> halves(const std::string& word) {
    // Splits at the first slash only: "a/b" gives "a" and "b", and "a" gives "a" and an empty
    // text, because substr() up to npos takes the whole word.
    const size_t at = word.find('/');
    return {word.substr(0, at), at == std::string::npos ? "" : word.substr(at + 1)};
}

/// Figures on a plain floor, each in its pose.
class LineUp {
public:
    static constexpr int WIDTH = 1600, HEIGHT = 900;

    LineUp() {
        // The view has to be as large as the Drawing below, so both use the same constants.
        camera_->viewWidth = WIDTH, camera_->viewHeight = HEIGHT, camera_->fov = 1;
        look({0, -700, 150}, {0, 0, 90});
        root_->addChild(camera_);
        addDaylight(*root_);
        addPlane(0x8C8878, 0), addPlane(0xA9B4BC, std::numbers::pi / 2);
    }

    // The words are: who, clips for legs/trunk, time of the pose, x, y, turn in degrees, and
    // optionally kind/weapon. Without the seventh word the kind is "bq" and the hands are empty. A
    // line that is too short throws from at(); the caller makes sure that there is a first word.
    void add(const Sources::Words& line) {
        auto number = [&line](size_t i) { return Sources::number(line.at(i)); };
        // Where the camera stands, then the point it looks at. The last such line counts, since
        // nothing is drawn before the file ends.
        if (line[0] == "view") return look({number(1), number(2), number(3)}, {number(4), number(5), number(6)});
        const auto [legs, trunk] = halves(line.at(1));
        const auto [kind, weapon] = halves(line.size() > 6 ? line[6] : "bq");
        Ref<Figure> figure = dressed(line[0], weapon);
        const auto [lower, upper] = movements(line[0], kind);
        auto play = [&](const char* part, const std::string& moves, const std::string& clip) {
            // Has to come before play(), which looks the movements up in Stock by this name.
            Stock::instance().addModel(moves, models_.model("", moves));
            figure->play(figure->root->find(part).as<Skin>(), moves, clip);
        };
        // With no clip for the trunk, both halves play the clip of the legs.
        play("xiabanshen", lower, legs), play("shangbanshen", upper, trunk.empty() ? legs : trunk);
        figure->pose(number(2));
        figure->root->x = number(3), figure->root->y = number(4);
        figure->root->rotationZ = number(5) * std::numbers::pi / 180;
        root_->addChild(figure->root);
    }

    Ref<Bitmap> draw() { return drawing_.draw(*camera_); }

private:
    void look(const Vector3& from, const Vector3& at) {
        camera_->setPosition(from);
        camera_->lookAt(at.x, at.y, at.z);
    }
    // The floor reaches from y -2900 to 2900, half of 5800 each way, and the upright plane stands
    // at 2900 where it ends.
    void addPlane(uint32_t colour, double turn) {
        Ref<Plane> plane = make<Plane>(16000, 5800);
        plane->setMaterial(Material::filled(colour));
        plane->geometry->requestUpload();
        plane->y = turn == 0 ? 0 : 2900, plane->rotationX = turn;
        root_->addChild(plane);
    }

    /// Whose names say what they are: "nan_lieying/ct", "evil_shijia", "beetle_tp".
    static bool isMonster(const std::string& who) { return who.ends_with("_tp"); }
    // Gives the movements for legs and trunk. "beetle_tp" gets "NPCTpAnim_beetle" for both; for
    // other figures than the evil ones, kind picks the trunk's set, so "bq" gives "tpUpAnim1_bq".
    static std::pair<std::string, std::string> movements(const std::string& who, const std::string& kind) {
        const std::string monster = "NPCTpAnim_" + who.substr(0, who.find('_'));
        if (isMonster(who)) return {monster, monster};
        if (who.starts_with("evil")) return {"evilTpLowAnim1", "evilTpUpAnim1"};
        return {"tpLowAnim1", "tpUpAnim1_" + kind};
    }
    // "nan_lieying/ct" takes the models "ct_tp_low" and "ct_tp_up" from "nan_lieying" and the
    // picture "ct_tp_nan_lieying" from "nan_lieying_material". "beetle_tp" takes the model
    // "beetle_tp" for both halves from "NPC" and the picture of that name from "NPC_material".
    Ref<Figure> dressed(const std::string& who, const std::string& weapon) {
        Stock& stock = Stock::instance();
        const auto [name, team] = halves(who);
        const std::string side = team.empty() ? "" : team + "_", holder = isMonster(who) ? "NPC" : name;
        for (const char* half : {"tp_low", "tp_up"})
            stock.addModel(half, models_.model(holder, isMonster(who) ? who : side + half));
        stock.addTexture("body", models_.texture(holder + "_material", isMonster(who) ? who : side + "tp_" + name));
        Ref<Material> body =
            isMonster(who) ? Material::textured(picture("body")) : Material::vertexLit(picture("body"), Material::BODY);
        if (weapon.empty()) return Figure::seenByOthers(body);
        stock.addModel("weapon_tp", models_.model(weapon, weapon + "_tp"));
        stock.addTexture("weapon", models_.texture(weapon + "_material", weapon));
        return Figure::seenByOthers(body, Material::vertexLit(picture("weapon"), Material::BODY_WEAPON));
    }

    Models models_{"content/models"};
    Ref<Node3D> root_ = make<Node3D>();
    Ref<Camera> camera_ = make<Camera>();
    Drawing drawing_{WIDTH, HEIGHT};
};

void showLineUp(const std::string& file, const std::string& picture) {
    // Waits for the GPU context, which has to be there before anything is drawn, and keeps the
    // stage until the picture is saved.
    const Ref<Stage> stage = openStage(LineUp::WIDTH, LineUp::HEIGHT);
    StepClock clock;
    LineUp figures;
    std::ifstream lines(file);
    if (!lines) throw Error("no file " + file);
    // Blank lines and lines with only a remark give no words and are skipped. Without a "#",
    // find() gives npos and the whole line is kept.
    for (std::string line; std::getline(lines, line);)
        if (Sources::Words words = wordsOf(line.substr(0, line.find('#'))); !words.empty()) figures.add(words);
    savePng(*figures.draw(), picture);
}

} // namespace demo
