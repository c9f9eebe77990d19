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
    /// Tells on a later turn whether the bytes are a bundle; nothing when the item was stopped meanwhile.
    void enter(const Ref<ByteArray>& bytes, Function<void(bool)> done);
    virtual void takeOut();
    void close() override;

private:
    const std::string key_; // in the register
    int32_t attempt_ = 0;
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
    virtual void readable(const Ref<ByteArray>&) {} // the bytes have made a content
};

/// "cacheimage": the same, and the file cache keeps it.
class CacheImageItem : public ImageItem {
public:
    using ImageItem::ImageItem;

protected:
    void readable(const Ref<ByteArray>& bytes) override;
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
    void open() override;
    void downloaded(const Ref<ByteArray>& bytes) override;
    virtual void keep(const Ref<ByteArray>& bytes);
    virtual void forget();

private:
    void finish(const Ref<ByteArray>& bytes, const std::string& fault);
    SymbolMap dictClassDefinition_;
    bool handled_ = false; // the download's end counts once
};

/// "nocache": not kept in the cache; its bundle stays registered when the item goes.
class NoCacheBinaryItem : public CacheBinaryItem {
public:
    using CacheBinaryItem::CacheBinaryItem;

protected:
    void takeOut() override;
    void keep(const Ref<ByteArray>&) override {}
    void forget() override {}
};

} // namespace qm
