/*
 * Empties the scene's upload queues and turns their entries into render resources under the same
 * ids, by which draw calls find them.
 */
#include "platform/render/Uploads.h"

#include "platform/core/Numbers.h"
#include "platform/render/ProgramResource.h"
#include "platform/render/Streams.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/UploadQueues.h"

static void take(const Geometry& geometry) {
    if (geometry.indices.empty()) return;
    make<IndexStream>(geometry.id, geometry.indexBytes(), static_cast<int>(geometry.indices.size()));
    for (const Ref<VertexData>& stream : geometry.streams())
        make<VertexStream>(stream->id, stream->bytes(), static_cast<int>(geometry.vertexCount()), stream->floats);
}

void takeUploads() {
    UploadQueues& queues = UploadQueues::instance();
    while (Ref<Geometry> geometry = queues.nextGeometry()) take(*geometry);
    while (Ref<Geometry> geometry = queues.nextWireGeometry()) take(*geometry);
    // Comes after the geometry, so that streams made above are found. A change to a stream that is
    // no longer registered is dropped.
    while (Ref<VertexData> changed = queues.nextChangedStream())
        if (Ref<VertexStream> stream = Registry<VertexStream>::instance().get(changed->id))
            stream->setData(changed->bytes());
    // The program's id must be kept, as `Unit::program` refers to it.
    while (Ref<DrawProgram> program = queues.nextProgram())
        make<ProgramResource>(program->id, program->vertexBytes(), program->fragmentBytes());
}
