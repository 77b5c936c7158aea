using Nelvora.Engine.Boards;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.Assets;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Movers;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.HoleGame.Catalogue;

/// <summary>Hands out the items and floors that ship with the game, by the names of their assets.</summary>
public sealed class ItemContentProvider : IContentLocator, IContentProvider
{
    private const string Item = "_ItemData", Surface = "_surface";

    private readonly Dictionary<string, ItemDefinition> _definitions;
    private readonly ItemFactory _factory;

    public ItemContentProvider(GameHost host)
    {
        _definitions = ContentJson.Read<List<ItemDefinition>>(Path.Combine(host.Part<GameFolders>().Content, "configuration", "items.json")).ToDictionary(item => item.Id);
        _factory = new ItemFactory(host.Part<BoardRenderer>(), new MovementCatalogue(host.Part<GameFolders>()));
    }

    public IReadOnlyCollection<ItemDefinition> Items => _definitions.Values;

    public string LocatorId => nameof(ItemContentProvider);
    public string ProviderId => nameof(ItemContentProvider);

    public bool Locate(object key, Type type, out IReadOnlyList<ContentLocation> locations)
    {
        var isOurs = key is AddressableAsset { AssetGUID: var name } && (name.EndsWith(Item, StringComparison.Ordinal) || name.EndsWith(Surface, StringComparison.Ordinal));
        locations = isOurs ? [new ContentLocation($"{key}", $"{key}", ProviderId, type)] : [];
        return isOurs;
    }

    public void Provide(ProvideHandle handle)
    {
        var name = handle.Path;
        object? found = name.EndsWith(Item, StringComparison.Ordinal) ? FindItem(name[..^Item.Length]) : FindSurface(name[..^Surface.Length]);
        handle.Complete(found, found != null);
    }

    public HoleGameRemoteItemData? FindItem(string id) => _definitions.TryGetValue(id, out var definition) ? _factory.Create(definition) : null;

    public static HoleGameRemoteSurfaceMaterialData? FindSurface(string id) =>
        FloorMaterials.Find(id) is { } materials ? new HoleGameRemoteSurfaceMaterialData(materials) : null;
}
