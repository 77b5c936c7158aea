/*
 * Stores one component as a name followed by its bare values, and restores it into an entity.
 * MergeGameEntityFormatter calls Serialize and Deserialize once for each component. WriteValues
 * and ReadValues must mirror each other case by case, in order and in type: the values carry no
 * field names or count, so one value too many or too few shifts everything read after it.
 */
using MessagePack;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>A component's name, and its values if it has any.</summary>
internal static class MergeGameEntityComponentSerializer
{
    /// <summary>
    /// Serialize uses the enum's number as an index here, and Deserialize casts the index back to
    /// the enum. This works only while the numbers run from 0 without gaps: the member with number
    /// 3 must be the fourth name. The names are part of stored boards, so renaming a member makes
    /// boards that contain the old name fail to load.
    /// </summary>
    private static readonly string[] Names =
        [.. Enum.GetValues<MergeGameComponentsLookup>().Select(static index => $"Quillfen.Nelvora.MergeGameEngine.Runtime.{index}Component")];

    public static void Serialize(
        ref MessagePackWriter writer, MergeGameComponentsLookup index, MergeGameComponent? component, MessagePackSerializerOptions options)
    {
        writer.Write(Names[(int)index]);
        WriteValues(ref writer, component, options);
    }

    public static void Deserialize(ref MessagePackReader reader, MergeGameEntity entity, MessagePackSerializerOptions options)
    {
        var name = reader.ReadString();
        // A nil name isn't found either, so it ends in the same exception as an unknown one.
        var index = Array.IndexOf(Names, name);
        if (index < 0)
            throw new MessagePackSerializationException($"No serializer found for type {name}");
        ReadValues(ref reader, entity, (MergeGameComponentsLookup)index, options);
    }

    private static void WriteValues(ref MessagePackWriter writer, MergeGameComponent? component, MessagePackSerializerOptions options)
    {
        switch (component)
        {
            // A component without values writes nothing after its name, and ReadValues then sets
            // it as a mark.
            case null: break;
            case AnalyticsComponent analytics: writer.Write(analytics.SourceEntityId); break;
            case AssetComponent asset: writer.Write(asset.AssetKey); break;
            case ClickedComponent clicked: writer.Write((int)clicked.Source); break;
            // A missing position becomes row -1, column -1, because ReadValues expects two
            // integers here.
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
            // The list is written with its own length, so a value behind it, such as the spawner's
            // type, can be found.
            case ProduceComponent produce: MessagePackSerializer.Serialize(ref writer, produce.Items, options); break;
            case SpawnComponent spawn:
                MessagePackSerializer.Serialize(ref writer, spawn.Items, options);
                writer.Write((int)spawn.Type);
                break;
            // Stops a new component with values from being stored by name alone. It needs a case
            // here and one in ReadValues, which would otherwise set a mark and leave the values
            // unread.
            default: throw new ArgumentException($"{component.Index} has values that are not stored: tell here how", nameof(component));
        }
    }

    /// <summary>
    /// Because of the check for nil, a component whose first value is a null string or list isn't
    /// there after loading. In a MergeComponent the string comes second, so a null there does no
    /// such thing.
    /// </summary>
    private static void ReadValues(
        ref MessagePackReader reader, MergeGameEntity entity, MergeGameComponentsLookup index, MessagePackSerializerOptions options)
    {
        // Nil means that the entity doesn't have this component.
        if (reader.TryReadNil())
            return;
        // Arguments are evaluated from left to right, so they are read in the order in which
        // WriteValues puts them: for MergeProcessing the row, the column, then the entity's id. A
        // component that isn't listed reads nothing.
        MergeGameComponent? component = index switch
        {
            MergeGameComponentsLookup.Analytics => new AnalyticsComponent(reader.ReadInt32()),
            MergeGameComponentsLookup.Asset => new AssetComponent(reader.ReadString()),
            MergeGameComponentsLookup.Clicked => new ClickedComponent((ClickSource)reader.ReadInt32()),
            MergeGameComponentsLookup.DragEnded => new DragEndedComponent(ReadPosition(ref reader)),
            MergeGameComponentsLookup.DragStarted => new DragStartedComponent(ReadPosition(ref reader)),
            MergeGameComponentsLookup.Id => new IdComponent(reader.ReadInt32()),
            MergeGameComponentsLookup.InteractionConstraint => new InteractionConstraintComponent(reader.ReadBoolean()),
            MergeGameComponentsLookup.ItemId => new ItemIdComponent(reader.ReadString()),
            MergeGameComponentsLookup.Localization => new LocalizationComponent(reader.ReadString()),
            MergeGameComponentsLookup.Lock => new LockComponent((CellType)reader.ReadInt32()),
            MergeGameComponentsLookup.Merge => new MergeComponent((MergeType)reader.ReadInt32(), reader.ReadString()),
            MergeGameComponentsLookup.MergeProcessing => new MergeProcessingComponent(ReadPosition(ref reader), reader.ReadInt32()),
            MergeGameComponentsLookup.Name => new NameComponent(reader.ReadString()),
            MergeGameComponentsLookup.Position => new PositionComponent(ReadPosition(ref reader)),
            MergeGameComponentsLookup.Produce => new ProduceComponent(ReadList<ProduceItemData>(ref reader, options)),
            MergeGameComponentsLookup.Spawn => new SpawnComponent(ReadList<SpawnItemData>(ref reader, options), (SpawnerType)reader.ReadInt32()),
            _ => null,
        };
        if (component == null)
            entity.Mark(index, true);
        else
            entity.Add(component);
    }

    /// <summary>
    /// Two plain integers without a header, row first: row 2, column 5 is stored as 2, 5.
    /// </summary>
    private static void Write(ref MessagePackWriter writer, BoardElementPosition position)
    {
        writer.Write(position.Row);
        writer.Write(position.Column);
    }

    private static BoardElementPosition ReadPosition(ref MessagePackReader reader) => new(reader.ReadInt32(), reader.ReadInt32());

    /// <summary>
    /// A stored nil gives an empty list, so the component never receives null.
    /// </summary>
    private static List<T> ReadList<T>(ref MessagePackReader reader, MessagePackSerializerOptions options) =>
        MessagePackSerializer.Deserialize<List<T>?>(ref reader, options) ?? [];
}
