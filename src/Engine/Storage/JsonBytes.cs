using System.Text;
using Newtonsoft.Json;

namespace Nelvora.Engine.Storage;

/// <summary>
/// Writes records as they go to the disk. That happens every few seconds in a level: as a text each would leave six times as much for the
/// collector.
/// </summary>
public static class JsonBytes
{
    private static readonly UTF8Encoding _plain = new(encoderShouldEmitUTF8Identifier: false);

    [ThreadStatic]
    private static MemoryStream? _room;

    public static byte[] Of(object? record, JsonSerializerSettings settings)
    {
        var room = _room ??= new MemoryStream();
        room.SetLength(0);
        var serializer = JsonSerializer.CreateDefault(settings);
        using (var writer = new JsonTextWriter(new StreamWriter(room, _plain, leaveOpen: true)) { Formatting = serializer.Formatting })
            serializer.Serialize(writer, record);
        return room.ToArray();
    }
}
