namespace Nelvora.Game.LevelScreens.Win;

/// <summary>Brings a feature's tile to the win screen. It is found by its template's name, which begins with <see cref="Place"/>.</summary>
public abstract class WinScreenWidget : Component
{
    public const string Place = "WinScreenWidgets/";

    public abstract ProgressTile Tile { get; }

    /// <summary>False when this win has nothing to show here.</summary>
    public abstract bool Prepare(WinScreenArguments arguments);

    /// <summary>Shows a prize that was already paid.</summary>
    public abstract Task Present();

    /// <summary>How many coins were just shown. The screen's counter adds them.</summary>
    public virtual int Coins => 0;
}
