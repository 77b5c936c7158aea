/*
 * Reads the item definitions once, mends them, and turns them into catalogue entries on demand. A
 * request first goes to Locate, which claims names by their ending, and then to Provide, which
 * cuts the ending off and looks up the item or the floor material. Items from bundles take another
 * way: BundledItems calls MakeItem, which lays the bundle's values over a shipped definition.
 */
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.Assets;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Movers;
using Quillfen.Nelvora.AssetManagement.Data;
using RemoteContent;

namespace Nelvora.Game.HoleGame.Catalogue;

/// <summary>Hands out the items and floors that ship with the game, by the names of their assets.</summary>
public sealed class ItemContentProvider : IContentLocator, IContentProvider
{
    /// <summary>
    /// Marks an asset name as an item: coin_s_ItemData stands for the item coin_s.
    /// </summary>
    internal const string Item = "_ItemData";
    private const string Surface = "_surface";

    private readonly Dictionary<string, ItemDefinition> _definitions;
    private readonly MovementCatalogue _movements;
    private readonly ItemFactory _factory;

    public ItemContentProvider(GameHost host)
    {
        const string file = "configuration/items";
        // Has to come before the definitions, because Mend gets it along with each item.
        _movements = new MovementCatalogue(host.Part<GameFolders>());
        // A missing file or two items with the same id stop the constructor with an exception,
        // while faults that Mend reports are just logged.
        _definitions = (host.Part<ContentResources>().Load<List<ItemDefinition>>(file)
            ?? throw new BadInputException($"the content file {file}.json is missing"))
            .Select(item => ItemMending.Mend(item, _movements, fault => Log.Error($"{file}.json: {fault}")))
            .ToDictionary(static item => item.Id);
        _factory = new ItemFactory(host.Part<BoardRenderer>(), _movements);
    }

    public IReadOnlyCollection<ItemDefinition> Items => _definitions.Values;

    public string LocatorId => nameof(ItemContentProvider);
    public string ProviderId => nameof(ItemContentProvider);

    public bool Locate(object key, Type type, out IReadOnlyList<ContentLocation> locations)
    {
        var isOurs = key is AddressableAsset { AssetGUID: var name }
            && (name.EndsWith(Item, StringComparison.Ordinal) || name.EndsWith(Surface, StringComparison.Ordinal));
        locations = isOurs ? [new ContentLocation($"{key}", $"{key}", ProviderId, type)] : [];
        return isOurs;
    }

    public void Provide(ProvideHandle handle)
    {
        var name = handle.Path;
        // Whatever isn't an item is taken for a floor; that holds because Locate claims just these
        // two endings.
        object? found = name.EndsWith(Item, StringComparison.Ordinal) ? FindItem(name[..^Item.Length]) : FindSurface(name[..^Surface.Length]);
        // An unknown id completes the request as failed instead of throwing.
        handle.Complete(found, found != null);
    }

    /// <summary>Creates an item from a bundle. It is like one that ships, except for the bundle's values.</summary>
    public HoleGameRemoteItemData? MakeItem(string id, BundleEntry entry) =>
        !_definitions.TryGetValue(entry.Template, out var model) ? null : _factory.Create(ItemMending.Mend(model with
        {
            Id = id,
            Scale = entry.Number("scale", model.Scale),
            Size = (int)entry.Number("size", model.Size),
            Xp = (int)entry.Number("xp", model.Xp),
            Tints = entry.Texts?.GetValueOrDefault("tints")?.Split(' ') ?? model.Tints,
        }, _movements, static fault => Log.Error($"an item from outside: {fault}")));

    /// <summary>
    /// Runs the factory on each call for a known id, so repeated calls repeat the work of building
    /// the entry.
    /// </summary>
    public HoleGameRemoteItemData? FindItem(string id) => _definitions.TryGetValue(id, out var definition) ? _factory.Create(definition) : null;

    public static HoleGameRemoteSurfaceMaterialData? FindSurface(string id) =>
        FloorMaterials.Find(id) is { } materials ? new HoleGameRemoteSurfaceMaterialData(materials) : null;
}

/// <summary>The items of content packs.</summary>
public sealed class BundledItems(ItemContentProvider items) : IBundledKind
{
    public Type Type => typeof(HoleGameRemoteItemData);

    /// <summary>
    /// The name without its ending becomes the new id; the shipped item that serves as the model
    /// comes from the entry's Template.
    /// </summary>
    public object? Make(string name, BundleEntry entry) => items.MakeItem(name.Replace(ItemContentProvider.Item, ""), entry);
}
