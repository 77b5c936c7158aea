/*
 * Tries out the lobby's icon places with made-up events and without real assets. The constructor
 * adds every place to the page; OnStart then constructs each one and asks the two sides and the
 * lower middle to show icons. For an icon, a place gets data from DataOf and a ResourceAsset whose
 * path is a picture's name, which PicturesOnly turns into a LobbyIcon.
 */
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Samples;

/// <summary>Eight icons ask for a place on each side; seven get one at a time.</summary>
internal sealed class IconsPage : Component
{
    private static readonly string[] Pictures = ["rocket", "trophy", "cards", "gift", "calendar", "wheel", "crown", "lock"];

    private IconsPage()
    {
        var page = Screen(DaySky(), Pages.AreaScenery.Garden());
        foreach (var place in IconPlaces.All())
            page.Add(place);
        page.With(this);
    }

    [Sample("lobbyIcons")]
    public static SceneObject Sample() => new IconsPage();

    protected override void OnStart()
    {
        foreach (var place in SceneObject.GetAllInChildren<IconContainerView>())
        {
            // Construct comes before any ShowIcon, since it hands the place the asset manager that
            // makes the icons. Places that stay empty are constructed too.
            place.Construct(new PicturesOnly(), new EditorLogger(), 7);
            if (place.Name is nameof(IconContainerType.LobbyLeft) or nameof(IconContainerType.LobbyRight))
                Fill(place);
            else if (place.Name == nameof(IconContainerType.LowerMiddle))
                place.ShowIcon(new Plain("video", 0), new ResourceAsset("video")).Forget();
        }
    }

    private static void Fill(IconContainerView place)
    {
        // The index serves as place in the list and as priority, so each icon of a side has a
        // priority of its own, from 0 to 7.
        for (var i = 0; i < Pictures.Length; i++)
            place.ShowIcon(DataOf(i), new ResourceAsset(Pictures[i])).Forget();
    }

    /// <summary>
    /// Takes turns between three kinds of data. Places 0, 3 and 6 have 31, 21.1 and 11.2 hours
    /// left; 1, 4 and 7 have done as many of 10 steps as their number says; 2 and 5 have neither
    /// time nor progress.
    /// </summary>
    private static IIconData DataOf(int place) => (place % 3) switch
    {
        0 => new Timed(Pictures[place], place, TimeSpan.FromHours(31 - place * 3.3)),
        1 => new Counted(Pictures[place], place, place, 10),
        _ => new Plain(Pictures[place], place),
    };

    private record Plain(string Id, int Priority) : IIconData;

    private sealed record Timed(string Id, int Priority, TimeSpan Left) : Plain(Id, Priority), ITimeData, IGenericBadgeIndicatorData
    {
        public BindableProperty<TimeSpan> TimeLeft { get; } = new() { Value = Left };
        public BindableProperty<bool>? BadgeIndicatorEnabled { get; } = new() { Value = true };
    }

    private sealed record Counted(string Id, int Priority, int Done, int Goal) : Plain(Id, Priority), IGenericProgressData
    {
        public BindableProperty<int> Progress { get; } = new() { Value = Done };
        public BindableProperty<int> TargetProgress { get; } = new() { Value = Goal };
    }

    /// <summary>Makes an icon of each picture's name.</summary>
    private sealed class PicturesOnly : IAssetManager
    {
        /// <summary>
        /// The work is done at once and wrapped in a finished task. The asset must be a
        /// ResourceAsset and a parent must be given, as the icon is added to it here.
        /// </summary>
        public Task<LoadResult<SceneObject>> InstantiateAsync(IAsset? asset, LogOptions logOptions, SceneObject? parent = null)
        {
            var icon = new LobbyIcon(((ResourceAsset)asset!).ResourcesPath, "Event").SceneObject;
            parent!.Add(icon);
            return Task.FromResult(LoadResult<SceneObject>.Success(icon, default));
        }

        /// <summary>
        /// Counterpart of InstantiateAsync: expects the very scene object that was returned there
        /// and destroys it.
        /// </summary>
        public void Release(object? obj) => ((SceneObject)obj!).Destroy();
        public Task<LoadResult<T>> LoadAssetAsync<T>(IAsset? asset, LogOptions logOptions) where T : class => throw new NotSupportedException();
        public Task<DownloadOperationResult> DownloadDependencies(IAsset? asset, LogOptions logOptions) => throw new NotSupportedException();
        /// <summary>
        /// Everything counts as cached, in keeping with DownloadDependencies, which isn't supported
        /// here.
        /// </summary>
        public bool IsCached(IAsset? asset) => true;
    }
}
