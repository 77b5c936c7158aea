/*
 * Resolves the popups, banners and pictures of a season from the bundle addresses in its theme,
 * then loads the small pictures and releases them again. GetAssetDownloadHandler comes first: it
 * reads the theme, fills Assets and passes the required ones to a download handler, or throws.
 * LoadSpriteAssetsAsync then puts the sprites into that same NelvoPassAssets object, where the
 * purchase flow and the banner data find them. UnloadSpriteAssets gives back what was recorded in
 * _loaded.
 */
using Nelvora.Engine.Drawing;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.NelvoPassV2.Data;
using static Quillfen.Nelvora.NelvoPassV2.Data.NelvoPassLiveOpConst.BundleKeys;

namespace Quillfen.Nelvora.NelvoPassV2.Data
{
    /// <summary>Everything that a season looks like.</summary>
    public sealed class NelvoPassAssets(Func<string, string, IAsset> find)
    {
        /// <summary>A theme names them all.</summary>
        public static readonly string[] Bundles =
            [IconBundleKey, MainPopupBundleKey, EventPopupBundleKey, OfferAssetsBundleKey, BannerBundleKey, FtueBundleKey, PerksBundleKey];

        /// <summary>
        /// These initializers run during construction, so find is called at once, and an exception
        /// from it stops the whole object. Its first argument picks the bundle, the second the
        /// asset in it; here one key serves as both.
        /// </summary>
        public IAsset Badge { get; } = find(IconBundleKey, IconBundleKey);
        public IAsset MainPopup { get; } = find(MainPopupBundleKey, MainPopupBundleKey);
        public IAsset VaultPopup { get; } = find(MainPopupBundleKey, VaultPopupBundleKey);
        public IAsset ClaimRewardsPopup { get; } = find(MainPopupBundleKey, ClaimRewardsPopupBundleKey);
        public IAsset StartPopup { get; } = find(EventPopupBundleKey, StartPopupBundleKey);
        public IAsset EndPopup { get; } = find(EventPopupBundleKey, EndPopupBundleKey);
        public IAsset OfferPopup { get; } = find(OfferAssetsBundleKey, OfferPopupBundleKey);
        public IAsset PerksPopup { get; } = find(OfferAssetsBundleKey, PerksPopupBundleKey);
        public IAsset AysBanner { get; } = find(BannerBundleKey, AreYouSureBannerBundleKey);
        public IAsset OldStoreBanner { get; } = find(BannerBundleKey, OldStoreBannerBundleKey);
        public IAsset Ftue { get; } = find(FtueBundleKey, FtueBundleKey);

        public IAsset OfferPurchaseImage { get; } = find(OfferAssetsBundleKey, PurchaseImageBundleKey);
        public IAsset DailyTicketPuzzleForAysPerkAsset { get; } = find(PerksBundleKey, AysTicketDailyPuzzleBundleKey);
        /// <summary>
        /// Covers the whole list of known perks, not just those of the season;
        /// NelvoPassEventsManager narrows them down by the season's settings.
        /// </summary>
        public Dictionary<string, IAsset> PerkImages { get; } = NelvoPassLiveOpConst.Perks.ToDictionary(
            static perk => perk, perk => find(PerksBundleKey, perk));

        /// <summary>The pictures themselves, once the event has begun.</summary>
        public Dictionary<string, Sprite> Perks { get; } = [];
        /// <summary>
        /// Null until LoadSpriteAssetsAsync has run, and still null if the picture couldn't be
        /// loaded.
        /// </summary>
        public Sprite? OfferPurchase { get; set; }
        public Sprite? DailyTicketPuzzleForAysPerk { get; set; }

        /// <summary>Without one of them the pass doesn't begin.</summary>
        public List<IAsset> Required =>
        [
            Badge, MainPopup, Ftue, StartPopup, EndPopup, OfferPopup, PerksPopup, VaultPopup, AysBanner,
            OldStoreBanner, .. PerkImages.Values, DailyTicketPuzzleForAysPerkAsset, OfferPurchaseImage,
        ];
    }
}

namespace Quillfen.Nelvora.NelvoPassV2.Runtime
{
    /// <summary>Finds a season's look in the bundles that its theme names, and keeps the small pictures ready.</summary>
    public sealed class NelvoPassAssetsController(IAssetManager assetManager, IRemoteBundlesService remoteBundles, ILogger logger)
    {
        private static readonly LogOptions Options = new(nameof(NelvoPassAssetsController), LogEnabled: true, "AssetManagement");

        /// <summary>
        /// Sprites that are to be released. Their number also tells whether a load was complete.
        /// </summary>
        private readonly List<Sprite> _loaded = [];

        /// <summary>Set when the theme was read.</summary>
        public NelvoPassAssets Assets { get; private set; } = null!;

        /// <summary>
        /// Success replaces Assets with a new object that has no sprites yet, so
        /// LoadSpriteAssetsAsync has to follow.
        /// </summary>
        public ILiveOpAssetDownloadHandler GetAssetDownloadHandler(NelvoPassLiveOpData data) => TryUpdateAssets(data)
            ? new RequiredAndOptionalAssetDownloadHandler(data.EventId, assetManager, Assets.Required, optionalAssets: null, logger)
            : throw new InvalidOperationException(
                $"Nelvo Pass assets are not valid, some of the configured assets are missing for event {data.EventId}");

        /// <summary>False if a picture is missing.</summary>
        public async Task<bool> LoadSpriteAssetsAsync()
        {
            // Assets is null despite its type until a theme was read successfully.
            if (Assets == null)
            {
                logger.Error("Nelvo Pass V2 assets could not be loaded, NelvoPassAssets are null.", NelvoPassLiveOpConst.Tag);
                return false;
            }
            foreach (var (perk, image) in Assets.PerkImages)
            {
                // A perk without a picture gets no entry, and NelvoPassEventsManager then leaves
                // it out of the banner data.
                if (await Load(image) is { } picture)
                    Assets.Perks[perk] = picture;
            }
            Assets.DailyTicketPuzzleForAysPerk = await Load(Assets.DailyTicketPuzzleForAysPerkAsset);
            Assets.OfferPurchase = await Load(Assets.OfferPurchaseImage);
            // The 2 stands for the ticket and purchase pictures: with 4 perks, 6 sprites must be
            // in the list. Sprites left from an earlier load would count too, so unload before
            // loading again.
            return _loaded.Count == Assets.PerkImages.Count + 2;
        }

        public void UnloadSpriteAssets()
        {
            if (Assets == null)
                logger.Error("Nelvo Pass V2 assets could not unload, NelvoPassAssets are null.", NelvoPassLiveOpConst.Tag);
            _loaded.ForEach(assetManager.Release);
            // Otherwise a second call would release the same sprites again.
            _loaded.Clear();
        }

        private bool TryUpdateAssets(NelvoPassLiveOpData data)
        {
            if (data.Theme?.ClientAssets is not { } listed)
            {
                logger.Error($"Theme assets are missing for Nelvo Pass V2 schedule with {data.EventId}", NelvoPassLiveOpConst.Tag);
                return false;
            }
            try
            {
                // A bundle that the theme doesn't list gets null here, and the check below turns
                // it down.
                var urls = NelvoPassAssets.Bundles.ToDictionary(static bundle => bundle, bundle => listed.Find(asset => asset.Name == bundle)?.Url);
                if (urls.ContainsValue(null) || urls.ContainsValue(""))
                    return false;
                // The lambda runs inside this constructor, so urls needs an entry for each bundle
                // that NelvoPassAssets asks for. If it throws, the assignment is skipped and
                // Assets keeps its earlier value.
                Assets = new NelvoPassAssets((bundle, name) => remoteBundles.Register(urls[bundle]!).GetAsset(name));
                return true;
            }
            catch (Exception error)
            {
                logger.Error(
                    $"Exception in TryUpdateAsset for Nelvo Pass V2 schedule with {data.EventId}. Exception: {error}",
                    NelvoPassLiveOpConst.Tag);
                return false;
            }
        }

        private async Task<Sprite?> Load(IAsset image)
        {
            var picture = (await assetManager.LoadAssetAsync<Sprite>(image, Options)).Result;
            // A failed load isn't recorded, so the final count falls short and there is nothing to
            // release for it.
            if (picture != null)
                _loaded.Add(picture);
            return picture;
        }
    }
}
