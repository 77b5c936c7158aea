/*
 * Checks which lobby icons are shown, in which order, and what is left after they are hidden.
 * Maker creates the icons for the service and the icon place, and counts those alive. Tests hold
 * back its download, or an icon's show and hide tasks, to hit the moments in between. The
 * right-hand place joins the scene only with Open, which sets the limit first; requests made
 * earlier have to wait for it.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using System.Numerics;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Lobby;

public sealed class IconTests : IDisposable
{
    private sealed record Data(string Id, int Priority) : IIconData;

    private sealed class LockedIcon : IconView
    {
        public override bool IsLocked => true;
    }

    /// <summary>
    /// The test decides when showing and hiding end; without a hidden task, the usual Hide is used.
    /// </summary>
    private sealed class SlowIcon(Task shown, Task? hidden = null) : IconView
    {
        public override Task Show() => shown;
        public override Task Hide() => hidden ?? base.Hide();
    }

    /// <summary>Creates icons after a download that takes as long as the test wants.</summary>
    private sealed class Maker : IAssetManager
    {
        public Func<IconView> New = static () => new IconView();
        public Task Download = Task.CompletedTask;
        /// <summary>
        /// Created minus released icons, so a leak or a double release shows in the number.
        /// </summary>
        public int Alive;

        public async Task<LoadResult<SceneObject>> InstantiateAsync(IAsset? asset, LogOptions logOptions, SceneObject? parent = null)
        {
            // Nothing exists until the download is over, so an icon hidden before that is still
            // created afterwards and has to be released.
            await Download;
            var view = New();
            var made = view is LobbyIcon ? view.SceneObject : new SceneObject("icon", new RectTransform()).With(view);
            parent!.Add(made);
            Alive++;
            return LoadResult<SceneObject>.Success(made, default);
        }

        public void Release(object? obj)
        {
            Alive--;
            ((SceneObject)obj!).Destroy();
        }

        public Task<LoadResult<T>> LoadAssetAsync<T>(IAsset? asset, LogOptions logOptions) where T : class => throw new NotSupportedException();
        public Task<DownloadOperationResult> DownloadDependencies(IAsset? asset, LogOptions logOptions) => throw new NotSupportedException();
        public bool IsCached(IAsset? asset) => true;
    }

    private readonly Maker _maker = new();
    private readonly SceneObject _row = new("row", new RectTransform());
    private readonly IconContainerView _place = new(IconContainerType.LobbyRight);

    private readonly GameHost _host = new();
    private readonly FakeToggles _toggles = new();
    private readonly IconService _service;

    public IconTests()
    {
        _service = new IconService(new FakeLogger(), _maker, null!, _toggles);
        ShownAlone.In(_host, _service);
    }

    public void Dispose() => _host.Dispose();

    private void Open(int visible)
    {
        _toggles.Defaults["max_visible_icon_count_right"] = visible;
        _row.Add(_place);
        _host.World.Add(_row);
    }

    private string Visible()
    {
        List<string> ids = [];
        // The children's order is the order of the icons, and those beyond the limit are inactive,
        // so the result lists the ids as a player sees them.
        foreach (var child in _row)
        {
            if (child is { Active: true, IsDestroyed: false })
                ids.Add(child.Get<IconView>()!.IconData!.Id);
        }
        return string.Join(" ", ids);
    }

    private async Task Show(string id, int priority) => Assert.NotNull(await _place.ShowIcon(new Data(id, priority), null));

    [Fact]
    public async Task ImportantIconsGetPlacesFirstAndLockedOnesLast()
    {
        Open(visible: 2);
        _maker.New = static () => new LockedIcon();
        // Priority 0 would come before the others, but being locked counts more: this icon is seen
        // only while a place is free.
        await Show("locked", 0);
        _maker.New = static () => new IconView();
        await Show("third", 3);
        Assert.Equal("locked third", Visible());
        await Show("first", 1);
        await Show("second", 2);
        Assert.Equal("first second", Visible());
        Assert.True(await _place.HideIcon("first"));
        Assert.Equal("second third", Visible());
        // A known id with a new priority moves its icon instead of making another. Three remain
        // alive: locked, second and third.
        await Show("third", -1);
        Assert.Equal("third second", Visible());
        Assert.Equal(3, _maker.Alive);
    }

    /// <summary>The left side may have more icons than the usual seven.</summary>
    [Fact]
    public void HoweverManyIconsThereAre_NoneCoversAnotherOrTheButtonsBesidePlay()
    {
        _maker.New = static () => new LobbyIcon("gift", "Gifts");
        _toggles.Defaults["max_visible_icon_count_left"] = 10;
        _host.World.Add(Screen(Sides(IconPlaces.All())));
        var side = SideButton("gift", "Gift", static () => { }, Blue).SceneObject.Corner(Vector2.Zero, IconPlaces.BesidePlay, SideBottom);
        _host.World.Add(Screen(Sides(side)));
        // With the limit at 10, the last two of the 12 icons stay hidden, and the button makes
        // eleven things in the column.
        for (var icon = 0; icon < 12; icon++)
        {
            Assert.NotNull(_host.Finish(_service.ShowIcon(null, new Data($"{icon}", icon), IconContainerType.LobbyLeft)));
            _host.Run(0.1f);
            SceneObject[] seen =
                [.. _host.World.FindAll<LobbyIcon>().OrderBy(static icon => icon.IconData!.Priority).Select(static icon => icon.SceneObject), side];
            Assert.Equal(Math.Min(icon + 1, 10) + 1, seen.Length);
            // Corner 0 is at the lower end and corner 1 at the upper, so each thing must end
            // before the next one below begins.
            for (var i = 1; i < seen.Length; i++)
                Assert.True(EndOf(seen[i - 1], corner: 0) >= EndOf(seen[i], corner: 1));
        }

        static float EndOf(SceneObject part, int corner)
        {
            var corners = new Vector3[4];
            Placing.RectOf(part).GetWorldCorners(corners);
            return corners[corner].Y;
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task AnIconThatIsHiddenWhileItComesLeavesNothingBehind(bool duringDownload)
    {
        Open(visible: 2);
        // Holds up either the download, before an icon exists, or its appearance, when it is
        // already there.
        var never = new TaskCompletionSource();
        if (duringDownload)
            _maker.Download = never.Task;
        else
            _maker.New = () => new SlowIcon(never.Task);
        var shown = _place.ShowIcon(new Data("a", 1), null);
        Assert.True(await _place.HideIcon("a"));
        // Only now can the held task go on. Its icon is no longer wanted, so the request gives
        // null and nothing stays alive.
        never.SetResult();
        _host.Run(0.1f);
        Assert.Null(await shown);
        Assert.Equal(0, _maker.Alive);
        _maker.New = static () => new IconView();
        await Show("a", 1);
    }

    [Fact]
    public async Task AnIconThatIsWantedAgainWhileItLeavesComesBack()
    {
        Open(visible: 2);
        var leaving = new TaskCompletionSource();
        _maker.New = () => new SlowIcon(Task.CompletedTask, leaving.Task);
        await Show("a", 1);
        var hidden = _place.HideIcon("a");
        // The icon is wanted again before its leaving is over, so the end of the old Hide must not
        // take it away.
        await Show("a", 1);
        leaving.SetResult();
        Assert.True(await hidden);
        Assert.Equal(("a", 1), (Visible(), _maker.Alive));
    }

    [Fact]
    public async Task AnIconThatIsAskedForTooEarlyComesWithThePlace()
    {
        // The place isn't in the scene yet. Both requests for this id must end in the same icon,
        // with the later priority, 2.
        var early = _service.ShowIcon(null, new Data("early", 1), IconContainerType.LobbyRight);
        var again = _service.ShowIcon(null, new Data("early", 2), IconContainerType.LobbyRight);
        var dropped = _service.ShowIcon(null, new Data("dropped", 1), IconContainerType.LobbyRight);
        Assert.True(await _service.HideIcon("dropped", IconContainerType.LobbyRight));
        // Hiding ends a waiting request with null instead of leaving its caller to wait.
        Assert.Null(await dropped);
        Assert.False(early.IsCompleted);
        Open(visible: 2);
        _host.Run(0.1f);
        Assert.Equal(2, (await early)!.IconData!.Priority);
        Assert.Same(await early, await again);
        Assert.Equal("early", Visible());
    }
}
