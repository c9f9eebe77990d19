#pragma once
#include <string_view>

typedef struct _PangoContext PangoContext;
typedef struct _PangoFontMap PangoFontMap;

/// The client's own font setup, one per worker thread: packaged fonts with fixed smoothing, whatever the system's
/// settings say.
class Fonts {
public:
    static Fonts& instance();
    Fonts();
    ~Fonts();
    Fonts(const Fonts&) = delete;
    Fonts& operator=(const Fonts&) = delete;

    PangoContext* context() const { return context_; }
    /// The packaged font family that is used for a font name.
    static const char* family(std::string_view name);

private:
    PangoFontMap* map_ = nullptr;
    PangoContext* context_ = nullptr;
};
