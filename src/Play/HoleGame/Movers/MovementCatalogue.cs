/*
 * Reads the movement rules from a json file once, when it is constructed, and then hands them out
 * by name. Two converters do the special work: Commands picks the class of a command by its kind
 * and fills it, and Layers turns lists of layer names into bit masks. Find returns the stored
 * object itself, so a change to it shows up wherever the same rules are used.
 */
using Modules.ContentBlocks.Runtime;
using Modules.HoleGame.Runtime.Commands;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Storage;
using Nelvora.Game.HoleGame.Floor;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.HoleGame.Movers;

/// <summary>The rules by which items move and throw, as they ship, by name. All items of a kind share one.</summary>
public sealed class MovementCatalogue
{
    private readonly Movements _movements;

    private sealed record Movements
    {
        public required Dictionary<string, DynamicItemsRules> Movers { get; init; }
        public required Dictionary<string, ProducerDynamicItemsRules> Producers { get; init; }
    }

    public MovementCatalogue(GameFolders folders)
    {
        _movements = ContentJson.Read<Movements>(Path.Combine(folders.Content, "configuration", "movements.json"), new Commands(), new Layers());
        // The views are set after reading, so they replace whatever the file gave. Each producer
        // gets a pair of its own.
        foreach (var thrower in _movements.Producers.Values)
        {
            thrower.TargetIndicatorPrefab = new ProducerTargetIndicatorView();
            thrower.TrailPrefab = new ThrowTrail();
        }
    }

    /// <summary>
    /// A name in both dictionaries gives the mover; an unknown name gives null.
    /// </summary>
    public DynamicItemsRules? Find(string name) => _movements.Movers.GetValueOrDefault(name) ?? _movements.Producers.GetValueOrDefault(name);

    /// <summary>A command begins with its kind; its numbers follow.</summary>
    private sealed class Commands : JsonConverter<DynamicItemCommand>
    {
        private const string Kind = "kind";

        public override bool CanWrite => false;

        public override DynamicItemCommand ReadJson(
            JsonReader reader, Type type, DynamicItemCommand? existing, bool hasExisting, JsonSerializer serializer)
        {
            // The class must be known before there is an object to fill, so the whole entry is
            // loaded first and read a second time below. A null in place of a command fails here.
            var entry = JObject.Load(reader);
            var command = Create((string?)entry[Kind]);
            entry.Remove(Kind);
            using var numbers = entry.CreateReader();
            // Fields that the entry leaves out keep their initial values: a "spin" without a speed
            // turns at 90 degrees per second.
            serializer.Populate(numbers, command);
            return command;
        }

        public override void WriteJson(JsonWriter writer, DynamicItemCommand? value, JsonSerializer serializer) => throw new NotSupportedException();

        /// <summary>
        /// A new command needs a line here before the file can name it. The case of the letters
        /// counts, and a missing kind throws like an unknown one.
        /// </summary>
        private static DynamicItemCommand Create(string? kind) => kind switch
        {
            "jump" => new JumpItemCommand(),
            "go" => new MoveItemForwardCommand(),
            "drive" => new MoveWheeledVehicleItemCommand(),
            "arc" => new ArcTurnItemCommand(),
            "circle" => new CircleMovementItemCommand(),
            "spin" => new RotateItemCommand(),
            "turn" => new RotateItemByAngleCommand(),
            "reverse" => new ReverseItemDirectionCommand(),
            "grow" => new ScaleShiftItemCommand(),
            _ => throw new JsonSerializationException($"no item can \"{kind}\""),
        };
    }

    /// <summary>Layers by name; the physics want one bit for each.</summary>
    private sealed class Layers : JsonConverter<uint>
    {
        public override bool CanWrite => false;

        /// <summary>
        /// Layers with the numbers 3 and 5 give 8 | 32 = 40; an empty list gives 0. The converter
        /// takes over for uint as such, so a plain number in the file fails to load.
        /// </summary>
        public override uint ReadJson(JsonReader reader, Type type, uint existing, bool hasExisting, JsonSerializer serializer) =>
            JArray.Load(reader).Values<string>().Aggregate(0u, (mask, name) => mask | 1u << BoardLayers.ByName(name!));

        public override void WriteJson(JsonWriter writer, uint value, JsonSerializer serializer) => throw new NotSupportedException();
    }
}
