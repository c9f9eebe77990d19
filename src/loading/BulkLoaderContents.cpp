// How callers get the contents of a loader's items.
#include "loading/BulkLoader.h"

#include "loading/loadingtypes/StreamItems.h"
#include "platform/display/tree/Clip.h"
#include "platform/display/tree/Picture.h"
#include "platform/gpu/Bitmap.h"
#include "platform/sound/StreamedSound.h"

namespace qm {

// The typed getters below all fetch through here. `fits` tests the content before anything is
// removed, so asking for the wrong kind logs an error, returns an empty value and keeps the item
// even with `clearMemory`. An unknown key gives an empty value without a log line.
Value BulkLoader::take(const ItemKey& key, bool clearMemory, std::string_view kind, bool (*fits)(const Value&)) {
    needUse();
    Ref<LoadingItem> item = get(key);
    if (!item) return {};
    // A streamable item is ready as soon as it has started, so its content can be handed out while
    // bytes still arrive.
    bool ready = item->isLoaded || (item->isStreamable() && item->status == LoadingItem::STATUS_STARTED);
    if (!ready || !fits(item->content)) {
        log(LOG_ERRORS,
            {"Failed to get content with url: '" + item->parsedURL.rawString + "'as type:", std::string(kind)});
        return {};
    }
    // Copied out first, so the result doesn't depend on what removal does to the item.
    Value content = item->content;
    if (clearMemory) {
        remove(item);
        if (!isPaused_) loadNext();
    }
    return content;
}

// The lambda captures nothing, so it converts to the plain function pointer that `take` expects.
// The cast runs twice: as the test, then on the returned content.
template <class T>
Ref<T> BulkLoader::takeObject(const ItemKey& key, bool clearMemory, std::string_view kind) {
    return take(key, clearMemory, kind, [](const Value& content) { return static_cast<bool>(content.as<T>()); })
        .template as<T>();
}

Value BulkLoader::getContent(const ItemKey& key, bool clearMemory) {
    return take(key, clearMemory, "Object", [](const Value&) { return true; });
}
Ref<ByteArray> BulkLoader::getBinary(const ItemKey& key, bool clearMemory) {
    return takeObject<ByteArray>(key, clearMemory, "ByteArray");
}
Xml BulkLoader::getXML(const ItemKey& key, bool clearMemory) {
    return Xml::fromValue(take(key, clearMemory, "XML", [](const Value& content) { return !content.none(); }));
}
std::string BulkLoader::getText(const ItemKey& key, bool clearMemory) {
    return take(key, clearMemory, "String", [](const Value& content) { return content.isText(); }).toText();
}
Ref<StreamedSound> BulkLoader::getSound(const ItemKey& key, bool clearMemory) {
    return takeObject<StreamedSound>(key, clearMemory, "Sound");
}
Ref<Picture> BulkLoader::getBitmap(const ItemKey& key, bool clearMemory) {
    return takeObject<Picture>(key, clearMemory, "Bitmap");
}
Ref<Bitmap> BulkLoader::getBitmapData(const ItemKey& key, bool clearMemory) {
    // `picture` holds its own reference, so the bitmap can still be read after `clearMemory` has
    // removed the item.
    Ref<Picture> picture = getBitmap(key, clearMemory);
    return picture ? picture->bitmap() : Ref<Bitmap>();
}
Ref<Clip> BulkLoader::getTimeclip(const ItemKey& key, bool clearMemory) {
    return takeObject<Clip>(key, clearMemory, "Clip");
}
Ref<Sprite> BulkLoader::getSprite(const ItemKey& key, bool clearMemory) {
    return takeObject<Sprite>(key, clearMemory, "Sprite");
}
Ref<VideoStream> BulkLoader::getVideoStream(const ItemKey& key, bool clearMemory) {
    return takeObject<VideoStream>(key, clearMemory, "VideoStream");
}
Value BulkLoader::getVideoStreamMetaData(const ItemKey& key, bool clearMemory) {
    Ref<VideoStream> stream = getVideoStream(key, clearMemory);
    return stream ? stream->metaData() : Value();
}

// `decode` runs after the content has been taken, so with `clearMemory` a failed decode can't be
// repeated from this loader. It also has to cope with an empty value, which it gets when the item
// is missing or not ready.
Value BulkLoader::getSerializedData(const ItemKey& key, bool clearMemory, const Function<Value(const Value&)>& decode) {
    try {
        return decode(getContent(key, clearMemory));
    } catch (const std::exception& error) {
        log(LOG_ERRORS, {"Failed to parse key:", key.text(), "with encodingFunction:", error.what()});
        return {};
    }
}

int BulkLoader::getHttpStatus(const ItemKey& key) const {
    Ref<LoadingItem> item = get(key);
    return item ? item->httpStatus : -1;
}

} // namespace qm
