using Modules.CardsLiveOp.Runtime.Signals;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <param name="RewardsData">What the popup shows, if anything.</param>
/// <param name="Source">For reports; an empty one leaves the popup's own.</param>
public sealed record CardsSpecialEventPopupViewData(GenericRewardsData? RewardsData, string Source);

/// <summary>What the popups share that tell how an album begins and ends.</summary>
public abstract class CardsSpecialEventPopupViewBase : PopupViewBase, IPopupDataInitializable<CardsSpecialEventPopupViewData>
{
    private const float BelowWords = 300, RewardsHeight = 240;

    private readonly string _pageName, _buttonName;
    private readonly StandingRewards? _rewardsHolder;
    private readonly RewardsHolderView? _given;
    private readonly SceneObject _picture;
    private GenericRewardsData? _rewards;
    private string _source = "LobbyReturn";

    /// <param name="pageName">In reports.</param>
    /// <param name="title">On the ribbon.</param>
    /// <param name="words">What it is about.</param>
    /// <param name="button">Leads on.</param>
    /// <param name="picture">Above the words; a season brings its own.</param>
    /// <param name="showsRewards">Below the words.</param>
    /// <param name="isGiven">What it brings is the player's: it stands in place of the picture, and he takes it.</param>
    protected CardsSpecialEventPopupViewBase(string pageName, string title, string words, string button, SceneObject picture, bool showsRewards = false, bool isGiven = false)
    {
        (_pageName, _buttonName) = (pageName, "confirm");
        SceneObject shade, shown = Group(0, 0, _picture = picture.At(0, 0)).At(0, -20);
        _rewardsHolder = showsRewards ? new StandingRewards(620, 200) : null;
        Screen(
            shade = Shade(),
            Panel = Popup(title, 860 + (showsRewards ? RewardsHeight : 0) + BelowWords, isGiven ? null : OnCloseButtonClicked,
                Header(520, Glow(720).At(0, -20), Twinkles(800, 420), shown),
                (Message = Label(words, LargeInk, 840, lines: 3)).Top(570),
                _rewardsHolder?.Top(808).SceneObject ?? Group(0, 0),
                Button(button, OnButtonClicked).Bottom(64)))
            .With(this);
        if (isGiven)
            shown.Add((_given = new() { PictureSize = 330 }).At(0, 0));
        _showScenario = [Meanwhile(Fade(shade, 0.72f, from: 0)), Pop(Panel), Pulse(shown)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    protected SceneObject Panel { get; }
    protected LocalizedText Message { get; }

    public void Initialize(CardsSpecialEventPopupViewData data)
    {
        _rewards = data.RewardsData;
        if (data.Source.Length > 0)
            _source = data.Source;
        if (_rewards != null)
            _rewardsHolder?.SetRewards(_rewards, default);
        _given?.SetRewards(_rewards, default);
        _picture.Active = _given is not { Views.Count: > 0 };
        SignalBus.Get<CardsSpecialEventPopupDisplayedSignal>().Invoke(new(_pageName, _source));
    }

    public override void Close()
    {
        TellClosed();
        base.Close();
    }

    public override Task CloseAsync()
    {
        TellClosed();
        return base.CloseAsync();
    }

    private void OnCloseButtonClicked() => Leave("X");
    private void OnButtonClicked() => Leave(_buttonName);

    private void Leave(string button)
    {
        SignalBus.Get<CardsSpecialEventPopupClickedSignal>().Invoke(new(_pageName, _source, button, _rewards));
        Close();
    }

    private void TellClosed() => SignalBus.Get<CardsSpecialEventPopupClosedSignal>().Invoke(new(_pageName, _source));
}
