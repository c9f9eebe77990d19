#pragma once
#include "loading/loadingtypes/LoadingItem.h"

namespace qm {

/// "text": the bytes as text.
class URLItem : public LoadingItem {
public:
    using LoadingItem::LoadingItem;
    bool isText() const override { return true; }

protected:
    void downloaded(const Ref<ByteArray>& bytes) override;
};

/// "xml". For a broken document it sends "error", then completes without content.
class XMLItem : public LoadingItem {
public:
    using LoadingItem::LoadingItem;
    bool isText() const override { return true; }
    bool isXML() const override { return true; }

protected:
    void downloaded(const Ref<ByteArray>& bytes) override;
};

/// "binary" and "custom": the bytes as they come.
class BinaryItem : public LoadingItem {
public:
    using LoadingItem::LoadingItem;

protected:
    void downloaded(const Ref<ByteArray>& bytes) override;
};

/// "config": like "binary", but the file cache keeps the bytes.
class ConfigCacheBinaryItem : public BinaryItem {
public:
    using BinaryItem::BinaryItem;

protected:
    void downloaded(const Ref<ByteArray>& bytes) override;
};

} // namespace qm
