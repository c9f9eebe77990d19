#pragma once
#include "loading/loadingtypes/LoadingItem.h"

namespace qm {

/// An item of type "text": its content is the file's text.
class URLItem : public LoadingItem {
public:
    using LoadingItem::LoadingItem;
    bool isText() const override { return true; }

protected:
    void downloaded(const Ref<ByteArray>& bytes) override;
};

/// An item of type "xml". For a broken document the item sends "error", then completes without content.
class XMLItem : public LoadingItem {
public:
    using LoadingItem::LoadingItem;
    bool isText() const override { return true; }
    bool isXML() const override { return true; }

protected:
    void downloaded(const Ref<ByteArray>& bytes) override;
};

/// An item of type "binary" or "custom": its content is the file's bytes, unchanged.
class BinaryItem : public LoadingItem {
public:
    using LoadingItem::LoadingItem;

protected:
    void downloaded(const Ref<ByteArray>& bytes) override;
};

/// An item of type "config": like "binary", but the file cache keeps the file.
class ConfigCacheBinaryItem : public BinaryItem {
public:
    using BinaryItem::BinaryItem;

protected:
    void downloaded(const Ref<ByteArray>& bytes) override;
};

} // namespace qm
