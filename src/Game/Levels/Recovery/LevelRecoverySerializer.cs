/*
 * Converts a recovery snapshot to MessagePack bytes and back, using the same options in both
 * directions. PointFormatter handles each Vector3 as an array of floats, and StandardResolver
 * supplies the formatters for the other types.
 */
using MessagePack;
using MessagePack.Formatters;
using MessagePack.Resolvers;
using Modules.HoleGame.Runtime.Recovery.Data;

namespace Nelvora.Game.Levels.Recovery;

/// <summary>A broken-off level as the bytes of its file.</summary>
public interface ILevelRecoverySerializer
{
    byte[] Serialize(LevelRecoverySnapshot levelRecoverySnapshot);
    LevelRecoverySnapshot? Deserialize(byte[] serializedBoard);
}

public sealed class LevelRecoverySerializer : ILevelRecoverySerializer
{
    /// <summary>
    /// CompositeResolver asks its formatters before its resolvers, so PointFormatter is the one
    /// used for Vector3. Files on the disk depend on this choice.
    /// </summary>
    private static readonly MessagePackSerializerOptions Options =
        MessagePackSerializerOptions.Standard.WithResolver(CompositeResolver.Create([new PointFormatter()], [StandardResolver.Instance]));

    public byte[] Serialize(LevelRecoverySnapshot levelRecoverySnapshot) => MessagePackSerializer.Serialize(levelRecoverySnapshot, Options);

    public LevelRecoverySnapshot? Deserialize(byte[] serializedBoard) =>
        MessagePackSerializer.Deserialize<LevelRecoverySnapshot?>(serializedBoard, Options);
}

/// <summary>A place on the board: its three numbers in a row.</summary>
internal sealed class PointFormatter : IMessagePackFormatter<Vector3>
{
    private const int Numbers = 3;

    public void Serialize(ref MessagePackWriter writer, Vector3 value, MessagePackSerializerOptions options)
    {
        writer.WriteArrayHeader(Numbers);
        writer.Write(value.X);
        writer.Write(value.Y);
        writer.Write(value.Z);
    }

    public Vector3 Deserialize(ref MessagePackReader reader, MessagePackSerializerOptions options)
    {
        var point = Vector3.Zero;
        var count = reader.ReadArrayHeader();
        // The count comes from the data. With 2 numbers Z stays 0; with 5 the last two are
        // skipped, so that the reader stands at the next value.
        for (var i = 0; i < count; i++)
        {
            if (i < Numbers)
                point[i] = reader.ReadSingle();
            else
                reader.Skip();
        }
        return point;
    }
}
