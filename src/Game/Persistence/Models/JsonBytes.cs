using System.Text;
using Newtonsoft.Json;

namespace Core.Data.Runtime;

/// <summary>
/// Writes records as they go to the disk. A running level is written every few seconds: as a text it would leave six times as much
/// for the collector.
/// </summary>
internal static class JsonBytes
{
    private static readonly UTF8Encoding _plain = new(encoderShouldEmitUTF8Identifier: false);

    [ThreadStatic]
    private static MemoryStream? _room;

    public static byte[] Of(object? record, JsonSerializerSettings settings)
    {
        var room = _room ??= new MemoryStream();
        room.SetLength(0);
        using (var writer = new JsonTextWriter(new StreamWriter(room, _plain, leaveOpen: true)))
            JsonSerializer.CreateDefault(settings).Serialize(writer, record);
        return room.ToArray();
    }
}
