using Nelvora.Core.Signals;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>A popup of the pass that says one thing, and has one button.</summary>
public abstract class SeasonPassPopupView<TData>(NelvoPassAnalyticsType clickEventAnalyticsType, NelvoPassAnalyticsType closeEventAnalyticsType) : PopupViewBase where TData : NelvoPassViewData
{
    protected TData Data { get; private set; } = null!;

    protected void Take(TData data) => Data = data;

    protected void Build(string title, float height, Action? close, params ReadOnlySpan<SceneObject> parts)
    {
        SceneObject shade, panel;
        Screen(shade = Shade(), panel = Popup(title, height, close, parts)).With(this);
        _showScenario = [Meanwhile(Fade(shade, 0.72f)), Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    /// <param name="button">What the player has pressed.</param>
    protected void CloseBy(string button)
    {
        foreach (var type in (ReadOnlySpan<NelvoPassAnalyticsType>)[clickEventAnalyticsType, closeEventAnalyticsType])
            SignalBus.Get<NelvoPassAnalyticsSignal>().Invoke(new(Data.Id, type, Data.Source, "", button));
        Close();
    }
}

/// <summary>Every popup of a season shows its land.</summary>
internal static class SeasonPassScenery
{
    public const string Picture = "passCove";

    /// <summary>So much of its sky has no room in a popup.</summary>
    public const float Sky = 60;
}
