#pragma once
#include "loading/loadingtypes/LoadingItem.h"
#include "platform/display/skin/Bundle.h"

namespace qm {

/// Enters the symbols of a bundle into the one register that all skins and pictures come from.
class BundleItem : public LoadingItem {
public:
    BundleItem(const Ref<UrlRequest>& url, std::string type, std::string uid, bool unloadable = false);
    /// Whether its bundle is registered and the register has a symbol of that name.
    bool getDefinitionByName(std::string_view name) const;

protected:
    /// Registers the bundle's symbols. Calls `done` later, with false if `bytes` isn't a bundle. If the item is stopped
    /// before, `done` isn't called.
    void enter(const Ref<ByteArray>& bytes, Function<void(bool)> done);
    virtual void takeOut();
    void close() override;

private:
    const std::string key_; // the bundle's key in the register of symbols
    int32_t attempt_ = 0;
    bool entered_ = false;
};

/// An item of type "image" or "timeclip": a picture or a bundle, whichever the bytes are.
class ImageItem : public BundleItem {
public:
    using BundleItem::BundleItem;
    void destroy() override;
    bool isImage() const override { return type == "image"; }
    bool isTimeclip() const override { return type == "timeclip"; }
    bool isStreamable() const override { return isTimeclip(); }

protected:
    std::vector<std::string_view> specificAvailableProps() const override { return {"context"}; }
    void downloaded(const Ref<ByteArray>& bytes) override;
    virtual void readable(const Ref<ByteArray>&) {} // called once `content` is made from the bytes
};

/// An item of type "cacheimage": like "image", but the file cache keeps the file.
class CacheImageItem : public ImageItem {
public:
    using ImageItem::ImageItem;

protected:
    void readable(const Ref<ByteArray>& bytes) override;
};

/// An item of type "cache": a bundle that the file cache keeps. The bundle's data goes into the global `Symbols`, or
/// stays in the item if that is `unloadable`. `content` stays empty: callers ask for data by name. Bytes that aren't a
/// bundle end the item with "error" and are deleted from the cache.
class CacheBinaryItem : public BundleItem {
public:
    using BundleItem::BundleItem;
    /// The data of that name, such as "NPC_beetle_tp", if the item is `unloadable` and has it; otherwise null.
    Ref<ByteArray> getBinaryDataByName(std::string_view name) const;
    void destroy() override;
    void checkLoadingItem() override;

protected:
    void open() override;
    void downloaded(const Ref<ByteArray>& bytes) override;
    virtual void keep(const Ref<ByteArray>& bytes);
    virtual void forget();

private:
    void finish(const Ref<ByteArray>& bytes, const std::string& fault);
    SymbolMap dictClassDefinition_;
    bool handled_ = false; // the end of the download has been handled
};

/// An item of type "nocache": like "cache", but the file cache doesn't keep the file, and the bundle stays registered
/// when the item is destroyed.
class NoCacheBinaryItem : public CacheBinaryItem {
public:
    using CacheBinaryItem::CacheBinaryItem;

protected:
    void takeOut() override;
    void keep(const Ref<ByteArray>&) override {}
    void forget() override {}
};

} // namespace qm
