using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.Tests.Lobby;

public sealed class IconTests : IDisposable
{
    private sealed record Data(string Id, int Priority) : IIconData;

    private sealed record Gift(string Id, int Priority) : IIconData, IGenericBadgeIndicatorData
    {
        public BindableProperty<bool> BadgeIndicatorEnabled { get; } = new();
        public bool IsDue => true;
    }

    private sealed record Offer(string Id, int Priority, double Hours) : IIconData, IGenericBadgeIndicatorData, ITimeData
    {
        public BindableProperty<bool> BadgeIndicatorEnabled { get; } = new() { Value = true };
        public BindableProperty<TimeSpan> TimeLeft { get; } = new() { Value = TimeSpan.FromHours(Hours) };
        public bool IsDue => true;
    }

    private sealed class LockedIcon : IconView
    {
        public override bool IsLocked => true;
    }

    private sealed class PrizeIcon() : LobbyIcon("gift", "Gifts")
    {
        protected internal override int UnclaimedRewards => 2;
    }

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
        public int Alive;

        public async Task<LoadResult<SceneObject>> InstantiateAsync(IAsset? asset, LogOptions logOptions, SceneObject? parent = null)
        {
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
        _host.World.Injector = component => (component as IconContainerView)?.Receive(_service);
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
        await Show("locked", 0);
        _maker.New = static () => new IconView();
        await Show("third", 3);
        Assert.Equal("locked third", Visible());
        await Show("first", 1);
        await Show("second", 2);
        Assert.Equal("first second", Visible());
        Assert.True(await _place.HideIcon("first"));
        Assert.Equal("second third", Visible());
        await Show("third", -1);
        Assert.Equal("third second", Visible());
        Assert.Equal(3, _maker.Alive);
    }

    private (IconContainerView Place, IconContainerView OtherSide, MoreIcons More) OpenPlaces()
    {
        var more = new MoreIcons();
        var (place, other) = (new IconContainerView(IconContainerType.LobbyRight, more), new IconContainerView(IconContainerType.LobbyLeft, more));
        _row.Add(place);
        _row.Add(more.SceneObject);
        _host.World.Add(_row);
        _host.World.Add(new SceneObject("left", new RectTransform()).With(other));
        return (place, other, more);
    }

    [Fact]
    public void TooManyIconsAreFolded()
    {
        _maker.New = static () => new LobbyIcon("gift", "Gifts");
        var (place, other, more) = OpenPlaces();
        foreach (var id in (string[])["a", "b"])
            Assert.NotNull(_host.Finish(place.ShowIcon(new Data(id, 0), null)));
        Assert.Equal((2, 0, 0), Seen());
        foreach (var id in (string[])["c", "d"])
            Assert.NotNull(_host.Finish(other.ShowIcon(new Data(id, 0), null)));
        Assert.Equal((2, 2, 0), Seen());
        Assert.NotNull(_host.Finish(other.ShowIcon(new Data("e", 0), null)));
        Assert.Equal((1, 2, 2), Seen());
        Assert.NotNull(_host.Finish(other.ShowIcon(new Data("f", 0), null)));
        Assert.Equal((1, 2, 3), Seen());
        // A tutorial points at one of the folded icons.
        other.BringOut(other.SceneObject.GetAllInChildren<Text>(includeInactive: true)[^1].SceneObject);
        Assert.Equal(["c", "f"], other.SceneObject.GetAllInChildren<IconView>().Select(static icon => icon.IconData!.Id));
        SignalBus.Get<IconClickedSignal>().Invoke("f");
        Assert.Equal(["c", "d"], other.SceneObject.GetAllInChildren<IconView>().Select(static icon => icon.IconData!.Id));
        Assert.True(_host.Finish(other.HideIcon("c")));
        Assert.Equal((1, 2, 2), Seen());
        Assert.True(_host.Finish(other.HideIcon("d")));
        Assert.Equal((2, 2, 0), Seen());

        (int Icons, int OthersIcons, int Folded) Seen() => (CountIn(place), CountIn(other), more.SceneObject.Active ? more.Folded.Count : 0);
        static int CountIn(IconContainerView place) => place.SceneObject.GetAllInChildren<IconView>().Count;
    }

    [Fact]
    public void ANewEventTakesNoPlaceWhereSomethingWaitsForThePlayer()
    {
        _maker.New = static () => new LobbyIcon("gift", "Gifts");
        var (place, _, _) = OpenPlaces();
        var dig = new Gift("dig-1", 5);
        foreach (var data in (IIconData[])[dig, Waiting("garden-1", 8), new Data("late", 9)])
            Come(data);
        // The garden is opened from the list: it has no place that the player knows.
        Open("garden-1");
        Open("dig-1");
        Come(new Data("trip", 3));
        Assert.Equal("trip", Seen());
        // Nothing moves before the player comes back.
        dig.BadgeIndicatorEnabled.Value = true;
        Come(dig);
        Assert.Equal("trip", Seen());
        SignalBus.Get<ReturnToLobbySignal>().Invoke();
        Assert.Equal("dig-1", Seen());
        Come(Waiting("cup", 1));
        Open("cup");
        SignalBus.Get<ReturnToLobbySignal>().Invoke();
        Assert.Equal("dig-1", Seen());

        static Gift Waiting(string id, int priority) => new(id, priority) { BadgeIndicatorEnabled = { Value = true } };
        static void Open(string id) => SignalBus.Get<IconClickedSignal>().Invoke(id);
        void Come(IIconData data) => Assert.NotNull(_host.Finish(place.ShowIcon(data, null)));
        string Seen() => string.Join(' ', place.SceneObject.GetAllInChildren<LobbyIcon>().Select(static icon => icon.IconData!.Id));
    }

    /// <summary>A third icon would hide the island's house, or its tree.</summary>
    [Fact]
    public void NoColumnReachesDownToTheIsland()
    {
        _maker.New = static () => new LobbyIcon("gift", "Gifts");
        var columns = IconPlaces.All()[..2];
        foreach (var column in columns)
            _host.World.Add(column);
        IconContainerType[] places =
            [IconContainerType.LobbyLeft, IconContainerType.LobbyRight, IconContainerType.LobbyBottomLeft, IconContainerType.LowerMiddle];
        for (var icon = 0; icon < 12; icon++)
        {
            Assert.NotNull(_host.Finish(_service.ShowIcon(null, new Data($"{icon}", 0), places[icon % places.Length])));
            _host.Run(0.1f);
            foreach (var column in columns)
                Assert.InRange(column.GetAllInChildren<LobbyIcon>().Count + column.GetAllInChildren<MoreIcons>().Count, 0, 2);
        }
        Assert.Equal(9, _host.World.Find<MoreIcons>()!.Folded.Count);
    }

    [Fact]
    public void PrizesBehindHiddenIconsAreCounted_ButEachKeepsItsPlace()
    {
        _maker.New = static () => new LobbyIcon("gift", "Gifts");
        var (place, _, more) = OpenPlaces();
        var gift = new Gift("gift", 9);
        foreach (var data in (IIconData[])[new Data("a", 0), new Data("d", 0), new Data("c", 0), new Data("b", 0), gift])
            Assert.NotNull(_host.Finish(place.ShowIcon(data, null)));
        var words = more.SceneObject.GetAllInChildren<Text>().Count;
        gift.BadgeIndicatorEnabled.Value = true;
        _host.Run(0.1f);
        Assert.Equal(words + 1, more.SceneObject.GetAllInChildren<Text>().Count);
        Assert.Equal(["b", "c", "d", "gift"], more.Folded.Select(static icon => icon.IconData!.Id));
    }

    [Fact]
    public void ANewEventMovesNoOtherInTheList()
    {
        Assert.Equal("cup-7 garden-3", Listed("cup-7", "garden-3"));
        Assert.Equal("cup-8 garden-3 album-1", Listed("album-1", "garden-3", "cup-8"));

        static string Listed(params string[] ids) => string.Join(' ', EventPlaces.Arrange([.. ids.Select(static id =>
        {
            var icon = new LobbyIcon("gift", "Gifts");
            icon.Initialize(new Data(id, 0));
            return icon;
        })]).Select(static icon => icon.IconData!.Id));
    }

    [Fact]
    public void AnEventStaysAtItsPlaceInTheList_AlsoWhenOthersHaveJoined()
    {
        Assert.Equal(HeightOfSecond(among: 3), HeightOfSecond(among: 6));

        float HeightOfSecond(int among)
        {
            var list = new MoreEventsPopup();
            _host.World.Add(list.SceneObject);
            list.Initialize(new([.. MoreEventsPopup.Seven().Icons.Take(among)]));
            _host.Run(1);
            return list.SceneObject.GetAllInChildren<Text>().Find(static text => text.Value == "Treasure Dig")!.Transform.Position.Y;
        }
    }

    [Fact]
    public void PrizesThatWaitAreMarkedHoweverMuchElseCalls()
    {
        foreach (var place in IconPlaces.All())
            _host.World.Add(place);
        _maker.New = static () => new LobbyIcon("gift", "Gifts");
        Show("soon", 2, IconContainerType.LobbyLeft);
        Show("next", 5, IconContainerType.LobbyLeft);
        _maker.New = static () => new PrizeIcon();
        Show("prizes", 90, IconContainerType.LobbyRight);
        _host.Run(0.1f);
        Assert.Equal(
            "prizes:2 soon:!",
            string.Join(
                " ",
                _host.World.FindAll<LobbyIcon>()
                    .SelectMany(
                        static icon => icon.SceneObject.GetAllInChildren<Text>()
                            .Where(static text => text.Value is "!" or "2")
                            .Select(text => $"{icon.IconData!.Id}:{text.Value}"))
                    .Order()));

        void Show(string id, double hours, IconContainerType place) =>
            Assert.NotNull(_host.Finish(_service.ShowIcon(null, new Offer(id, 0, hours), place)));
    }

    [Fact]
    public void OnlyWhatEndsFirstCallsLoudly_AndWhatIsFoldedTakesOneOfTheCalls()
    {
        _maker.New = static () => new LobbyIcon("gift", "Gifts");
        foreach (var place in IconPlaces.All())
            _host.World.Add(place);
        foreach (var (id, hours) in ((string, double)[])[("late", 9), ("soon", 2)])
            Show(id, hours, IconContainerType.LobbyLeft);
        Show("next", 5, IconContainerType.LobbyRight);
        Show("later", 30, IconContainerType.LobbyRight);
        Assert.Equal("next soon", Loud());
        foreach (var id in (string[])["x", "y", "z"])
            Show(id, 50, IconContainerType.LobbyRight);
        Assert.Equal("soon", Loud());

        void Show(string id, double hours, IconContainerType place)
        {
            Assert.NotNull(_host.Finish(_service.ShowIcon(null, new Offer(id, 0, hours), place)));
            _host.Run(0.1f);
        }

        string Loud() => string.Join(
            " ",
            _host.World.FindAll<LobbyIcon>()
                .Where(static icon => icon.SceneObject.GetAllInChildren<Text>().Exists(static text => text.Value == "!"))
                .Select(static icon => icon.IconData!.Id)
                .Order());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task AnIconThatIsHiddenWhileItComesLeavesNothingBehind(bool duringDownload)
    {
        Open(visible: 2);
        var never = new TaskCompletionSource();
        if (duringDownload)
            _maker.Download = never.Task;
        else
            _maker.New = () => new SlowIcon(never.Task);
        var shown = _place.ShowIcon(new Data("a", 1), null);
        Assert.True(await _place.HideIcon("a"));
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
        await Show("a", 1);
        leaving.SetResult();
        Assert.True(await hidden);
        Assert.Equal(("a", 1), (Visible(), _maker.Alive));
    }

    [Fact]
    public async Task AnIconThatIsAskedForTooEarlyComesWithThePlace()
    {
        var early = _service.ShowIcon(null, new Data("early", 1), IconContainerType.LobbyRight);
        var again = _service.ShowIcon(null, new Data("early", 2), IconContainerType.LobbyRight);
        var dropped = _service.ShowIcon(null, new Data("dropped", 1), IconContainerType.LobbyRight);
        Assert.True(await _service.HideIcon("dropped", IconContainerType.LobbyRight));
        Assert.Null(await dropped);
        Assert.False(early.IsCompleted);
        Open(visible: 2);
        _host.Run(0.1f);
        Assert.Equal(2, (await early)!.IconData!.Priority);
        Assert.Same(await early, await again);
        Assert.Equal("early", Visible());
    }
}
