using Quillfen.Nelvora.OfflineMode;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>A part of an icon that follows the icon's data.</summary>
public interface IIconViewComponent
{
    void Initialize(IIconData data);
}

/// <summary>Stands on the root of every icon; features derive theirs from it.</summary>
public class IconView : GameView, IIconViewComponent, IBadgeClickHandler
{
    protected ScenarioBase? _showScenario, _hideScenario;

    public IIconData? IconData { get; private set; }

    /// <summary>A locked icon gets only a place that no other needs.</summary>
    public virtual bool IsLocked => false;

    /// <summary>True if a tap also leads somewhere offline.</summary>
    protected virtual bool WorksOffline => false;

    public virtual void Initialize(IIconData data)
    {
        IconData = data;
        SignalBus.Get<RegisterBadgeClickSignal>().Invoke(data.Id, this);
    }

    public virtual async Task Show()
    {
        SignalBus.Get<IconShowSignal>().Invoke(IconData?.Id ?? "");
        if (_showScenario != null)
            await _showScenario.ExecuteCommands();
    }

    public virtual async Task Hide()
    {
        if (_hideScenario != null)
            await _hideScenario.ExecuteCommands();
    }

    public virtual void OnClick() => SignalBus.Get<IconClickedSignal>().Invoke(IconData?.Id ?? "");

    public virtual void OnClickOnline() { }

    public virtual void OnClickOffline()
    {
        if (WorksOffline)
            OnClickOnline();
        else
            SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(FloatingMessageType.General);
    }
}

/// <summary>Marks an older button of the lobby that shares a place with the icons.</summary>
public class LegacyIconView(CanvasGroup canvasGroup) : Component
{
    public virtual bool IsLocked => false;

    /// <summary>Shows or hides the icon. A hidden icon keeps its place in the row.</summary>
    internal void SetVisible(bool isVisible)
    {
        canvasGroup.Alpha = isVisible ? 1 : 0;
        canvasGroup.Interactable = isVisible;
    }
}
