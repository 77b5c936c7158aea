using Modules.CardsLiveOp.Runtime.Signals;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <param name="RewardsData">What the popup shows, if anything.</param>
/// <param name="Source">For reports. If empty, the popup's own value is used.</param>
public sealed record CardsSpecialEventPopupViewData(GenericRewardsData? RewardsData, string Source);

/// <summary>The base of the popups that announce an album's start and end.</summary>
public abstract class CardsSpecialEventPopupViewBase : PopupViewBase, IPopupDataInitializable<CardsSpecialEventPopupViewData>
{
    private readonly string _pageName;
    private readonly StandingRewards? _rewardsHolder;
    private readonly RisingRewards? _given;
    private GenericRewardsData? _rewards;
    private string _source = "LobbyReturn";

    /// <param name="pageName">The name for reports.</param>
    /// <param name="title">The text on the ribbon.</param>
    /// <param name="words">The explanation.</param>
    /// <param name="button">The text of the button.</param>
    /// <param name="picture">Stands in the camp; a season can bring its own picture.</param>
    protected CardsSpecialEventPopupViewBase(string pageName, string title, string words, string button, SceneObject picture)
    {
        _pageName = pageName;
        SceneObject panel, shown = OnPath(picture);
        Screen(
            Shade(),
            panel = Popup(title, 1160, OnCloseButtonClicked,
                NightCamp(520, Waving("fox", 260, -210), Waving("penguin", 260, 210), shown),
                Label(words, LargeInk, 840, lines: 3).Top(570),
                Button(button, OnButtonClicked).Bottom(64)))
            .With(this);
        _showScenario = [Pop(panel), Pulse(shown)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    /// <summary>For a beginning event.</summary>
    /// <param name="pageName">The name for reports.</param>
    /// <param name="title">The text on the ribbon.</param>
    /// <param name="words">The explanation.</param>
    /// <param name="button">The text of the button.</param>
    /// <param name="hero">The main picture, as large as the screen allows.</param>
    /// <param name="promised">The prizes to be won; they stand below the main picture.</param>
    protected CardsSpecialEventPopupViewBase(string pageName, string title, string words, string button, SceneObject hero, StandingRewards? promised)
    {
        _pageName = pageName;
        _rewardsHolder = promised;
        SceneObject sky, ribbon = FeastTitle(title).Whole;
        Screen(
            sky = TreasureSky(),
            Moment(ribbon, OnCloseButtonClicked,
                Burst(2600).At(0, 120), hero, promised?.At(0, -430).SceneObject ?? Group(0, 0),
                FeastMessage(words).Whole, Button(button, OnButtonClicked).Bottom(FeastButton)))
            .With(this);
        _showScenario = [.. Unveil(sky, ribbon, hero)];
        _hideScenario = [Sink(SceneObject)];
    }

    /// <summary>For rewards that the player has just got.</summary>
    /// <param name="pageName">In reports.</param>
    /// <param name="title">On the ribbon.</param>
    /// <param name="words">Below it.</param>
    /// <param name="button">Takes it.</param>
    /// <param name="place">The scene in which it comes out of a present.</param>
    protected CardsSpecialEventPopupViewBase(string pageName, string title, string words, string button, GivingPlace place)
    {
        _pageName = pageName;
        _given = new(place);
        var ribbon = FeastTitle(title).Whole;
        Screen(
            place.Sky,
            Giving(ribbon, close: null, FeastMessageAbove(words).Whole, place, _given.SceneObject, Button(button, OnButtonClicked)))
            .With(this);
        _showScenario = [.. Unveil(place.Sky, ribbon)];
        _hideScenario = [Sink(SceneObject)];
    }

    public void Initialize(CardsSpecialEventPopupViewData data)
    {
        _rewards = data.RewardsData;
        if (data.Source.Length > 0)
            _source = data.Source;
        if (_rewards != null)
            _rewardsHolder?.SetRewards(_rewards, default);
        _given?.SetRewards(_rewards, default);
        SignalBus.Get<CardsSpecialEventPopupDisplayedSignal>().Invoke(new(_pageName, _source));
    }

    public override void Close()
    {
        ReportClosed();
        base.Close();
    }

    public override Task CloseAsync()
    {
        ReportClosed();
        return base.CloseAsync();
    }

    private void OnCloseButtonClicked() => Leave("X");
    private void OnButtonClicked() => Leave("confirm");

    private void Leave(string button)
    {
        SignalBus.Get<CardsSpecialEventPopupClickedSignal>().Invoke(new(_pageName, _source, button, _rewards));
        Close();
    }

    private void ReportClosed() => SignalBus.Get<CardsSpecialEventPopupClosedSignal>().Invoke(new(_pageName, _source));
}
