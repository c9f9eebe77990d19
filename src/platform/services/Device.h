#pragma once
#include "platform/core/ByteArray.h"
#include "platform/core/Function.h"

#include <memory>
#include <string>
#include <string_view>

/// The machine and its desktop.
namespace Device {
struct Size {
    int width, height;
};
using FileChosen = Function<void(const std::string& name, const Ref<ByteArray>& bytes)>;

/// What takes a window; whoever opens one hands it in by `use`. Without one these stand-ins answer.
class Desktop {
public:
    virtual ~Desktop() = default;
    virtual Size screenSize() { return {1920, 1080}; }
    virtual void keepAwake(bool) {}
    virtual void setClipboard(const std::string& text) { clipboard_ = text; }
    virtual std::string clipboard() { return clipboard_; }
    /// Answers on a later turn; with an empty name when cancelled, and without bytes when there is no chooser.
    virtual void chooseFile(const std::string& description, const std::string& patterns, FileChosen done);

private:
    std::string clipboard_;
};
void use(std::shared_ptr<Desktop> desktop); // for this worker

Size screenSize(); // of the screen, not the window
void keepAwake(bool on);
void setClipboard(const std::string& text);
std::string clipboard();
void chooseFile(const std::string& description, const std::string& patterns, FileChosen done);

// A desktop does not turn.
inline bool canRotate() { return false; }
inline void setAspect(std::string_view) {}
inline void setOrientation(std::string_view) {}

inline constexpr std::string_view runtimeVersion = "Linux 11,6,0,0";
std::string osText();

/// Opens http and https addresses in the user's browser (setting "browser", else the desktop's own); refuses all
/// others.
bool openUrl(const std::string& address);
/// Keeps a file for the user in the storage folder's "saved"; one of the same name stays. Gives back its path.
std::string saveFile(const std::string& name, const ByteArray& bytes);

/// Ends the loop of this worker on the next turn; in the first worker that ends the program with this code.
void exit(int code);
int exitCode();
} // namespace Device
