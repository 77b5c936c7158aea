using MessagePack;
using MessagePack.Formatters;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>
/// An entity as the bytes in which boards have always been stored: its number, how many components it has, each with its name and values,
/// and then the numbers of the components.
/// </summary>
public sealed class MergeGameEntityFormatter : IMessagePackFormatter<MergeGameEntity?>
{
    public void Serialize(ref MessagePackWriter writer, MergeGameEntity? value, MessagePackSerializerOptions options)
    {
        if (value == null)
        {
            writer.WriteNil();
            return;
        }
        var components = Array.FindAll(Enum.GetValues<MergeGameComponentsLookup>(), value.Has);
        writer.Write(value.CreationIndex);
        writer.WriteArrayHeader(components.Length);
        foreach (var index in components)
            MergeGameEntityComponentSerializer.Serialize(ref writer, index, value.Find(index), options);
        foreach (var index in components)
            writer.Write((int)index);
    }

    public MergeGameEntity? Deserialize(ref MessagePackReader reader, MessagePackSerializerOptions options)
    {
        if (reader.TryReadNil())
            return null;
        var entity = new MergeGameEntity(creationIndex: reader.ReadInt32());
        var count = reader.ReadArrayHeader();
        for (var i = 0; i < count; i++)
            MergeGameEntityComponentSerializer.Deserialize(ref reader, entity, options);
        // These are the names from above again. Any other content wasn't written by a board.
        for (var i = 0; i < count; i++)
        {
            if (!Enum.IsDefined((MergeGameComponentsLookup)reader.ReadInt32()))
                throw new MessagePackSerializationException("A component has a number that no component has");
        }
        return entity;
    }
}
