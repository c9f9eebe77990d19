/*
 * Runs espeak-ng and converts the WAV data from its output to samples from -1 to just under 1, by
 * dividing 16-bit values by 32768.
 */
#include "tools/content/speak.h"

#include "platform/core/ByteArray.h"
#include "platform/core/Errors.h"
#include "platform/services/outputOf.h"

Samples speak(const std::string& text, const std::string& voice) {
    const auto wave = outputOf({"espeak-ng", "--stdout", "-s", "165", "-v", "en-us+" + voice, "--", text});
    constexpr uint32_t head = 44; // bytes of the WAV header, skipped because the length in it is wrong
    if (!wave || wave->size() <= head) throw IoError("espeak-ng doesn't speak: " + text);
    ByteArray bytes(*wave);
    bytes.setEndian(Endian::little);
    // Byte 24 of the header holds the sample rate. Nothing here resamples, so another rate is
    // refused.
    bytes.setPosition(24);
    if (bytes.readUint32() != SAMPLE_RATE) throw FormatError("espeak-ng speaks at another rate");
    bytes.setPosition(head);
    Samples samples;
    while (bytes.bytesAvailable() >= 2) samples.push_back(bytes.readInt16() / 32768.0F);
    return samples;
}
