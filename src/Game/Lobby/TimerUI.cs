using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby;

/// <summary>A countdown's words, shown while it runs.</summary>
public class TimerUI : Component
{
    protected readonly Text counter;

    protected TimerUI()
    {
        var words = Counter("timer", "", 250);
        counter = words.SceneObject.Get<Text>()!;
        words.Whole.With(this);
    }

    public virtual void Initialize() { }
    public void Activate() => SceneObject.Active = true;
    public void Deactivate() => SceneObject.Active = false;

    protected override void OnWake() => Initialize();
}

/// <summary>Minutes and seconds: 05:07, 125:00.</summary>
public class SecondsToDurationTimerUI : TimerUI
{
    private int? _shown;

    public override void Initialize()
    {
        _shown = null;
        LocalizationUtil.LocalizeTextMaterialBold(counter);
    }

    public void UpdateRemainingSeconds(int seconds)
    {
        if (_shown == seconds)
            return;
        _shown = seconds;
        counter.Value = $"{seconds / 60:00}:{seconds % 60:00}";
    }
}
