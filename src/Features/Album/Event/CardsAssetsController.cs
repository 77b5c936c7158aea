/*
 * Maps names to the assets that an album can show. GetAssetDownloadHandler registers the season's
 * bundles, adds the set pictures and hands the dictionary's values to a download handler as
 * required assets. UpdateCardsAssets adds the card pictures under their card ids, and
 * GetCardsLiveOpAsset looks names up, with null for unknown ones. As they share one dictionary, a
 * later entry replaces an earlier one of the same name, and cards added after the handler was made
 * aren't among its required assets. The small types provide picture settings and set colours.
 */
using FeatureToggles.Runtime;
using Modules.CardsLiveOp.Runtime.Data;
using Nelvora.Engine;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Config;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.AssetManagement.RemoteSprites;
using Quillfen.Nelvora.AssetManagement.Utilities;
using Quillfen.Nelvora.LiveOps.Runtime;
using RemoteContent;

namespace Modules.CardsLiveOp.Runtime;

/// <summary>The pictures of cards.</summary>
public sealed class RemoteSpriteConfigCards() : FeatureSpriteConfig(Id, "Cards", 444, 484)
{
    public const string Id = "Cards";
}

/// <summary>The pictures of whole sets.</summary>
public sealed class RemoteSpriteConfigSets() : FeatureSpriteConfig(Id, "Cards", 324, 380)
{
    public const string Id = "Sets";
}

/// <summary>A colour for each set, from the first on; after the last they come again.</summary>
public sealed record SeasonalAlbumSetsColorsRegistry(IReadOnlyList<Color> Colors)
{
    /// <summary>
    /// With five colours, index 7 gives 7 % 5 = 2, the third colour. The check for an empty list
    /// also prevents a division by zero.
    /// </summary>
    public Color GetSetColor(int index) => index < 0 || Colors.Count == 0 ? Color.Clear : Colors[index % Colors.Count];
}

/// <summary>In a bundle, they are in the texts of the entry.</summary>
public sealed class BundledSetColors : IBundledKind
{
    public Type Type => typeof(SeasonalAlbumSetsColorsRegistry);

    /// <summary>
    /// The order of the texts decides which set gets which colour. An entry without texts makes an
    /// empty registry, which answers with the clear colour.
    /// </summary>
    public object Make(string name, BundleEntry entry) => new SeasonalAlbumSetsColorsRegistry([.. (entry.Texts ?? []).Values.Select(Color.Hex)]);
}

/// <summary>Everything that a season looks like, by name: its screens come in four bundles, its sets and cards as pictures.</summary>
public sealed class CardsAssetsController(
    IAssetManager assetManager, IRemoteBundlesService remoteBundles, IConfigDefaultsService configDefaults, ILogger logger)
{
    /// <summary>
    /// The first part is looked up among the theme's client assets to find the address; the names
    /// are those of the assets inside, and also the keys for GetCardsLiveOpAsset. A name added here
    /// becomes a required download.
    /// </summary>
    private static readonly (string Bundle, string[] Names)[] Bundles =
    [
        ("Main", [CardsLiveOpConst.AlbumAsset]),
        ("Generic",
        [
            CardsLiveOpConst.SetPopupAsset, CardsLiveOpConst.SetsColorsAsset,
            CardsLiveOpConst.CardPopupAsset, CardsLiveOpConst.UnlockPopup, CardsLiveOpConst.SeasonalPack,
            CardsLiveOpConst.CompletionPopupAsset, CardsLiveOpConst.TutorialStep1,
            CardsLiveOpConst.TutorialStep2, CardsLiveOpConst.TutorialStep3, CardsLiveOpConst.TutorialStep5,
        ]),
        ("Popups", [
            CardsLiveOpConst.AlbumCompleteThemeImage, CardsLiveOpConst.EndEventPopup,
            CardsLiveOpConst.ReCompletePopup, CardsLiveOpConst.StartPopup]),
        ("Trading", [CardsLiveOpConst.SendPopup, CardsLiveOpConst.ConfirmPopup, CardsLiveOpConst.Received]),
    ];

    private readonly Dictionary<string, IAsset> _liveOpAssets = [];

    private bool IsTradingActive => configDefaults.GetToggle(CardsLiveOpConst.TradingToggleDefaultKey);

    public IAsset? GetCardsLiveOpAsset(string name) => _liveOpAssets.GetValueOrDefault(name);

    /// <summary>An album without one of its bundles doesn't begin.</summary>
    public ILiveOpAssetDownloadHandler GetAssetDownloadHandler(string id, CardsLiveOpData data)
    {
        // While trading is off, its bundle isn't looked up, so a season without it can still
        // begin, and its popups are then unknown names.
        var needed = Bundles.Where(bundle => bundle.Bundle != "Trading" || IsTradingActive)
            .Select(bundle => (Url: UrlOf(bundle.Bundle, data), bundle.Names))
            .ToList();
        // The list above is complete before this loop, so a missing address throws before any
        // bundle is registered.
        foreach (var (url, names) in needed)
        {
            var registered = remoteBundles.Register(url);
            foreach (var name in names)
                _liveOpAssets[name] = registered.GetAsset(name);
        }
        // Theme and ClientAssets can't be null here: the main bundle is always needed, and UrlOf
        // throws without them.
        var pictures = data.Theme!.ClientAssets!
            .Where(static asset => RemoteContentUtilities.GetRemoteAssetType(asset.Url) == RemoteAssetType.Sprite);
        // Of several pictures with the same name, the first one counts.
        foreach (var picture in pictures.DistinctBy(static asset => asset.Name))
            _liveOpAssets[picture.Name] = new RemoteSpriteAsset(picture.Url, RemoteSpriteConfigSets.Id);
        // The values are copied at this point, so later additions to the dictionary don't reach
        // the handler.
        return new RequiredAndOptionalAssetDownloadHandler(id, assetManager, [.. _liveOpAssets.Values], optionalAssets: null, logger);
    }

    /// <summary>
    /// An entry with an empty address is treated like a missing one; both throw.
    /// </summary>
    private static string UrlOf(string bundle, CardsLiveOpData data) =>
        data.Theme?.ClientAssets?.Find(asset => asset.Name == bundle) is { Url: { Length: > 0 } url }
            ? url
            : throw new InvalidOperationException("Cards assets are not valid, some of the configured assets are missing!");

    /// <summary>A card without a picture keeps only itself from having one.</summary>
    public void UpdateCardsAssets(CardsLiveOpData data)
    {
        // Sets without a card list are passed over.
        foreach (var card in data.Config.Sets.SelectMany(static set => set.Cards ?? []))
        {
            if (string.IsNullOrEmpty(card.Asset?.Sprite))
                logger.Error($"The card {card.Id} has no picture", CardsLiveOpConst.CardsLogsTag);
            else
                _liveOpAssets[card.Id] = RemoteSpriteAsset.Of(card.Asset.Sprite, RemoteSpriteConfigCards.Id);
        }
    }
}
