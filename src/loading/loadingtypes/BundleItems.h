#pragma once
#include "loading/loadingtypes/LoadingItem.h"
#include "platform/display/skin/Bundle.h"

namespace qm {

/// Enters the symbols of a bundle into the one register that all skins and pictures come from.
class BundleItem : public LoadingItem {
public:
    BundleItem(const Ref<UrlRequest>& url, std::string type, std::string uid, bool unloadable = false);
    /// Whether its bundle is registered and a symbol of that name is known.
    bool getDefinitionByName(std::string_view name) const;

protected:
    void enter(const Ref<ByteArray>& bytes, Function<void(bool)> done);
    void takeOut();
    bool entered() const { return entered_; }

private:
    const std::string key_; // in the register
    bool entered_ = false;
};

/// "image" and "timeclip": a picture or a bundle, whichever the bytes are.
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
    virtual void readable(const ByteArray&) {} // the bytes have made a content
};

/// "cacheimage": the same, and the file cache keeps it.
class CacheImageItem : public ImageItem {
public:
    using ImageItem::ImageItem;

protected:
    void readable(const ByteArray& bytes) override;
};

/// "cache": a bundle that the file cache keeps. Of an unloadable loader it is parted into named bytes instead of being
/// registered. It has no content: callers ask for names. Bytes that are no bundle end it with "error", and the cache
/// forgets them.
class CacheBinaryItem : public BundleItem {
public:
    using BundleItem::BundleItem;
    /// Of an unloadable item, under package name, "_" and part; else none.
    Ref<ByteArray> getBinaryDataByName(std::string_view name) const;
    void destroy() override;
    void checkLoadingItem() override;

protected:
    void downloaded(const Ref<ByteArray>& bytes) override;
    virtual void keep(const ByteArray& bytes);
    virtual void forget();

private:
    void finish(const Ref<ByteArray>& bytes, bool readable);
    SymbolMap dictClassDefinition_;
    bool handled_ = false; // the download's end counts once
};

/// "nocache": not kept in the cache; its bundle stays registered when the item goes.
class NoCacheBinaryItem : public CacheBinaryItem {
public:
    using CacheBinaryItem::CacheBinaryItem;
    void destroy() override;

protected:
    void keep(const ByteArray&) override {}
    void forget() override {}
};

} // namespace qm
