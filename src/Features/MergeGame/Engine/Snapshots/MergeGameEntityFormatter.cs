using MessagePack;
using MessagePack.Formatters;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>
/// An entity as the bytes in which boards have always been stored: its number, how many traits it has, each with its name and values,
/// and then the numbers of the traits.
/// </summary>
public sealed class MergeGameEntityFormatter : IMessagePackFormatter<MergeGameEntity?>
{
    private static readonly MergeGameTrait[] Traits = Enum.GetValues<MergeGameTrait>();
    private static readonly string[] Names = [.. Traits.Select(static trait => $"Quillfen.Nelvora.MergeGameEngine.Runtime.{trait}Component")];

    public void Serialize(ref MessagePackWriter writer, MergeGameEntity? value, MessagePackSerializerOptions options)
    {
        if (value == null)
        {
            writer.WriteNil();
            return;
        }
        var traits = Array.FindAll(Traits, value.Has);
        writer.Write(value.CreationIndex);
        writer.WriteArrayHeader(traits.Length);
        foreach (var trait in traits)
        {
            writer.Write(Names[(int)trait]);
            WriteValues(ref writer, value.Find(trait), options);
        }
        foreach (var trait in traits)
            writer.Write((int)trait);
    }

    public MergeGameEntity? Deserialize(ref MessagePackReader reader, MessagePackSerializerOptions options)
    {
        if (reader.TryReadNil())
            return null;
        var entity = new MergeGameEntity(creationIndex: reader.ReadInt32());
        var count = reader.ReadArrayHeader();
        for (var i = 0; i < count; i++)
        {
            var name = reader.ReadString();
            var trait = Array.IndexOf(Names, name);
            if (trait < 0)
                throw new MessagePackSerializationException($"No serializer found for type {name}");
            ReadValues(ref reader, entity, (MergeGameTrait)trait, options);
        }
        // The names have told it already.
        for (var i = 0; i < count; i++)
            reader.Skip();
        return entity;
    }

    private static void WriteValues(ref MessagePackWriter writer, MergeGameComponent? component, MessagePackSerializerOptions options)
    {
        switch (component)
        {
            case null: break;
            case AnalyticsComponent analytics: writer.Write(analytics.SourceEntityId); break;
            case AssetComponent asset: writer.Write(asset.AssetKey); break;
            case ClickedComponent clicked: writer.Write((int)clicked.Source); break;
            case DragEndedComponent ended: Write(ref writer, ended.Position ?? new BoardElementPosition(-1, -1)); break;
            case DragStartedComponent started: Write(ref writer, started.Position); break;
            case IdComponent id: writer.Write(id.Id); break;
            case InteractionConstraintComponent constraint: writer.Write(constraint.DisabledDragging); break;
            case ItemIdComponent item: writer.Write(item.Id); break;
            case LocalizationComponent localization: writer.Write(localization.Key); break;
            case LockComponent @lock: writer.Write((int)@lock.Type); break;
            case MergeComponent merge:
                writer.Write((int)merge.MergeType);
                writer.Write(merge.SpecificMergeItemId);
                break;
            case MergeProcessingComponent merging:
                Write(ref writer, merging.Position);
                writer.Write(merging.EntityId);
                break;
            case NameComponent name: writer.Write(name.Name); break;
            case PositionComponent position: Write(ref writer, position.Position); break;
            case ProduceComponent produce: MessagePackSerializer.Serialize(ref writer, produce.Items, options); break;
            case SpawnComponent spawn:
                MessagePackSerializer.Serialize(ref writer, spawn.Items, options);
                writer.Write((int)spawn.Type);
                break;
            default: throw new ArgumentException($"{component.Trait} has values that are not stored: tell here how", nameof(component));
        }
    }

    private static void ReadValues(ref MessagePackReader reader, MergeGameEntity entity, MergeGameTrait trait, MessagePackSerializerOptions options)
    {
        // Nil says that it hasn't this trait after all.
        if (reader.TryReadNil())
            return;
        MergeGameComponent? component = trait switch
        {
            MergeGameTrait.Analytics => new AnalyticsComponent(reader.ReadInt32()),
            MergeGameTrait.Asset => new AssetComponent(reader.ReadString()),
            MergeGameTrait.Clicked => new ClickedComponent((ClickSource)reader.ReadInt32()),
            MergeGameTrait.DragEnded => new DragEndedComponent(ReadPosition(ref reader)),
            MergeGameTrait.DragStarted => new DragStartedComponent(ReadPosition(ref reader)),
            MergeGameTrait.Id => new IdComponent(reader.ReadInt32()),
            MergeGameTrait.InteractionConstraint => new InteractionConstraintComponent(reader.ReadBoolean()),
            MergeGameTrait.ItemId => new ItemIdComponent(reader.ReadString()),
            MergeGameTrait.Localization => new LocalizationComponent(reader.ReadString()),
            MergeGameTrait.Lock => new LockComponent((CellType)reader.ReadInt32()),
            MergeGameTrait.Merge => new MergeComponent((MergeType)reader.ReadInt32(), reader.ReadString()),
            MergeGameTrait.MergeProcessing => new MergeProcessingComponent(ReadPosition(ref reader), reader.ReadInt32()),
            MergeGameTrait.Name => new NameComponent(reader.ReadString()),
            MergeGameTrait.Position => new PositionComponent(ReadPosition(ref reader)),
            MergeGameTrait.Produce => new ProduceComponent(ReadList<ProduceItemData>(ref reader, options)),
            MergeGameTrait.Spawn => new SpawnComponent(ReadList<SpawnItemData>(ref reader, options), (SpawnerType)reader.ReadInt32()),
            _ => null,
        };
        if (component == null)
            entity.Mark(trait, true);
        else
            entity.Add(component);
    }

    private static void Write(ref MessagePackWriter writer, BoardElementPosition position)
    {
        writer.Write(position.Row);
        writer.Write(position.Column);
    }

    private static BoardElementPosition ReadPosition(ref MessagePackReader reader) => new(reader.ReadInt32(), reader.ReadInt32());

    private static List<T> ReadList<T>(ref MessagePackReader reader, MessagePackSerializerOptions options) =>
        MessagePackSerializer.Deserialize<List<T>?>(ref reader, options) ?? [];
}
