/*
 * Fills a lobby's icon places with invented events. Fill takes the first kinds of a list for each
 * side and passes each kind on twice: as Facts, which a place reads for time and badge, and as an
 * asset that carries only the picture's name. Maker uses that name to find the kind again and
 * builds a SampleIcon from it. A picture's name is therefore the key that joins both ways and must
 * occur only once in the two lists together.
 */
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Samples;

/// <summary>Icons of no event, which say all that icons can say.</summary>
public static class SampleIcons
{
    /// <summary>
    /// The order matters, as Fill takes icons from the front. Names may repeat, pictures may not.
    /// </summary>
    private static readonly Kind[] Left =
    [
        new("palmIsland", "Sunny Island", 126) { Amount = ("islandToken", 240), IsNew = true },
        new("balloonTrip", "Balloon Trip", 76) { Filled = 0.4f, Rewards = 2 },
        new("trophy", "Star Cup", 38) { Rank = 12 },
        new("flag", "Meadow Dash", 0) { Rank = 3, Call = "Claim", IsNew = true },
        new("stalk", "Beanstalk", 5.75) { Filled = 0.6f },
        new("gardenDaisy", "Bloom Garden", 53.2) { Amount = ("waterDrop", 26) },
        new("hammer", "Treasure dig", 31.5) { Rewards = 1 },
    ];

    private static readonly Kind[] Right =
    [
        new("treasureShell", "Season Pass", 441) { Filled = 0.7f, Rewards = 2 }, new("bag", "Offers", 21.42), new("savePiggy", "Rescue", 98),
        new("gift", "Offers", 55) { IsNew = true }, new("apple", "Picnic", 0.48), new("mail", "News", 0),
    ];

    /// <summary>Fills the lobby's places.</summary>
    /// <param name="lobby">What contains them.</param>
    /// <param name="left">How many icons there are at the left.</param>
    /// <param name="right">How many there are at the right.</param>
    public static void Fill(SceneObject lobby, int left, int right)
    {
        foreach (var place in lobby.GetAllInChildren<IconContainerView>())
        {
            // Asking for more icons than the list has gives the whole list, and 0 gives none.
            // Places other than the two sides get no icons.
            var kinds = place.Name switch
            {
                nameof(IconContainerType.LobbyLeft) => Left.Take(left),
                nameof(IconContainerType.LobbyRight) => Right.Take(right),
                _ => [],
            };
            // Done for places without icons as well, and before ShowIcon, which needs the Maker
            // given here.
            place.Construct(new Maker(), new EditorLogger(), 7);
            foreach (var kind in kinds)
                place.ShowIcon(new Facts(kind), new ResourceAsset(kind.Picture)).Forget();
        }
    }

    /// <summary>
    /// Hours may be fractions: 0.48 becomes 28 minutes and 48 seconds in Facts. What isn't set in
    /// the braces stays off the icon.
    /// </summary>
    private sealed record Kind(string Picture, string Name, double Hours)
    {
        public (string Picture, int Number)? Amount { get; init; }
        /// <summary>
        /// Null means no bar at all, while 0 would show an empty one. The range is 0 to 1.
        /// </summary>
        public float? Filled { get; init; }
        /// <summary>
        /// 0 stands for no rank, and the icon then gets no rank sign.
        /// </summary>
        public int Rank { get; init; }
        public int Rewards { get; init; }
        public string Call { get; init; } = "";
        public bool IsNew { get; init; }
    }

    private sealed class Facts(Kind kind) : IIconData, ITimeData, IGenericBadgeIndicatorData
    {
        public string Id => kind.Picture;
        /// <summary>
        /// The same for all, so priority gives no icon precedence over another.
        /// </summary>
        public int Priority => 0;
        public BindableProperty<TimeSpan> TimeLeft { get; } = new() { Value = TimeSpan.FromHours(kind.Hours) };
        public BindableProperty<bool> BadgeIndicatorEnabled { get; } = new() { Value = kind.IsNew };
    }

    private sealed class SampleIcon : LobbyIcon
    {
        private readonly Kind _kind;

        public SampleIcon(Kind kind) : base(kind.Picture, kind.Name)
        {
            // The base constructor has already run by now. Until this line _kind is null, so
            // UnclaimedRewards and Call can't be read from within that constructor.
            _kind = kind;
            if (kind.Amount is { } amount)
                AddAmount(amount.Picture).SetNonLocalizedText($"{amount.Number}");
            if (kind.Filled is { } filled)
            {
                Tile.Add(TileBar(out var bar));
                bar.SetProgress(filled, 0, 1);
            }
            // Leaves the constructor early, so anything added below applies to ranked icons only.
            // Parts for every icon belong above.
            if (kind.Rank == 0)
                return;
            var rank = TileRank();
            rank.SetNonLocalizedText($"{kind.Rank}");
            // The text's parent is placed, not the text itself, so that whatever TileRank put
            // around it moves along.
            Tile.Add(rank.SceneObject.Parent!.At(-54, 75));
        }

        protected override int UnclaimedRewards => _kind.Rewards;
        protected override string Call => _kind.Call;
    }

    private sealed class Maker : IAssetManager
    {
        public Task<LoadResult<SceneObject>> InstantiateAsync(IAsset? asset, LogOptions logOptions, SceneObject? parent = null)
        {
            // Gets back from the asset to the kind. With a picture that is in neither list, First
            // throws; with one that occurs twice, the left list wins.
            var icon = new SampleIcon(Left.Concat(Right).First(kind => kind.Picture == ((ResourceAsset)asset!).ResourcesPath)).SceneObject;
            parent!.Add(icon);
            return Task.FromResult(LoadResult<SceneObject>.Success(icon, default));
        }

        public void Release(object? obj) => ((SceneObject)obj!).Destroy();
        public Task<LoadResult<T>> LoadAssetAsync<T>(IAsset? asset, LogOptions logOptions) where T : class => throw new NotSupportedException();
        public Task<DownloadOperationResult> DownloadDependencies(IAsset? asset, LogOptions logOptions) => throw new NotSupportedException();
        public bool IsCached(IAsset? asset) => true;
    }
}
