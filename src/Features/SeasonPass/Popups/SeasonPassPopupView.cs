using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>A popup of the pass that says one thing, and has one button.</summary>
public abstract class SeasonPassPopupView<TData>(NelvoPassAnalyticsType clickEventAnalyticsType, NelvoPassAnalyticsType closeEventAnalyticsType)
    : PopupViewBase
    where TData : NelvoPassViewData
{
    protected TData Data { get; private set; } = null!;

    /// <param name="data">What the popup shows.</param>
    /// <param name="opened">The name for reports, if the popup itself reports that it has opened.</param>
    protected void Take(TData data, NelvoPassAnalyticsType? opened = null)
    {
        Data = data;
        if (opened is { } type)
            Report(type, "");
    }

    /// <returns>Returns the panel.</returns>
    protected SceneObject Build(string title, float height, Action? close, params ReadOnlySpan<SceneObject> parts)
    {
        SceneObject panel;
        Screen(Shade(), panel = Popup(title, height, close, parts)).With(this);
        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
        return panel;
    }

    /// <summary>Builds a popup as large as the screen, on the season's beach.</summary>
    protected void BuildMoment(string title, SceneObject hero, Action? close, params ReadOnlySpan<SceneObject> parts) =>
        BuildMoment(FeastTitle(title, EventLooks.SeasonPass).Whole, hero, close, parts);

    protected void BuildMoment(SceneObject ribbon, SceneObject hero, Action? close, params ReadOnlySpan<SceneObject> parts)
    {
        var beach = AreaSky(IslandLook.Cove, raised: 250);
        Screen(beach, Moment(ribbon, close, [Burst(2400).At(0, 0), hero, .. parts])).With(this);
        _showScenario = [.. Unveil(beach, ribbon, hero)];
        _hideScenario = [Sink(SceneObject)];
    }

    /// <summary>
    /// Gives what is shown, then closes. Closes also if that fails: the popup has no other button, and whoever has opened it tries again.
    /// </summary>
    protected void Claim()
    {
        try
        {
            Data.Claim?.Invoke();
        }
        finally
        {
            CloseBy("claim_clicked");
        }
    }

    /// <param name="button">The button that the player has pressed.</param>
    protected void CloseBy(string button)
    {
        foreach (var type in (ReadOnlySpan<NelvoPassAnalyticsType>)[clickEventAnalyticsType, closeEventAnalyticsType])
            Report(type, button);
        Close();
    }

    private void Report(NelvoPassAnalyticsType type, string clicked) =>
        SignalBus.Get<NelvoPassAnalyticsSignal>().Invoke(new(Data.Id, type, Data.Source, "", clicked));
}

/// <summary>Every popup of a season shows its land.</summary>
internal static class SeasonPassScenery
{
    /// <summary>The treasure at the end of the road, and the animals on the beach.</summary>
    public static SceneObject Treasure(float width) => Group(
        width, width, Pieces.Standing(Group(width, width * 0.83f, Icon("treasureShell", width).At(0, 0)), 0, MomentGround + 70),
        Twinkles(width, width * 0.8f),
        Pieces.Standing(Icon("parasol", 430), -330, MomentGround + 96),
        Pieces.Standing(Icon("duck", 300), -340, MomentGround),
        Pieces.Standing(Icon("ball", 200), 390, MomentGround + 10))
            .At(0, 0).Stays();

    public const string Picture = "passCove";

    /// <summary>The part of its sky that has no room in a popup.</summary>
    public const float Sky = 60;
}
