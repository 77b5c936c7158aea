using Nelvora.Features.Store.Tiles;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Store.Sales;

/// <summary>The row with the remaining time of the sale.</summary>
public sealed class NewStoreSaleTimer : Component, IEachFrame
{
    private readonly LocalizedText _words = Hugging(Label("", Number.On(Red).At(50), 0), 700);
    private readonly Func<int> _secondsLeft;
    private readonly Action? _onOver;
    private readonly Func<int, string> _format;
    private int _shown = int.MinValue;

    public NewStoreSaleTimer(Func<int> secondsLeft, Action? onOver = null, Func<int, string>? format = null)
    {
        _secondsLeft = secondsLeft;
        _onOver = onOver;
        _format = format ?? DurationNamingConvention.SecondsToWatchFormat;
        var plate = Row(14, Icon("timer", 56).SceneObject, _words.SceneObject);
        plate.Get<LayoutGroup>()!.Padding = new Margins(30, 10, 38, 16);
        plate.Add(new Image { Sprite = Surfaces.Raised(Red, 84, 34, 7), Mode = ImageMode.Sliced });
        Group(BundleViewer.Width, 96, plate.Top(18)).With(this);
    }

    public void EachFrame()
    {
        var seconds = _secondsLeft();
        if (seconds == _shown)
            return;
        _shown = seconds;
        _words.SetNonLocalizedText($"{LocalizationUtil.GetTranslation("Sale ends in", fixForRTL: false)} {_format(Math.Max(seconds, 0))}");
        // The sale still runs in its last second. If this were called at 0, the store would find the sale still running, again and again.
        if (seconds < 0)
            _onOver?.Invoke();
    }
}
