using Modules.Booster.Scripts;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Boosters;

/// <summary>Knows where the boosters' buttons are, for presents that fly to them.</summary>
public interface IBoosterButtonPositionService
{
    void RegisterButtonHolder(BoosterButtonsHolder holder);

    /// <summary>In world coordinates. The origin while there are no buttons.</summary>
    Vector3 GetBoosterButtonPosition(BoosterType type);
}

public sealed class BoosterButtonPositionService : IBoosterButtonPositionService
{
    private BoosterButtonsHolder? _holder;

    public void RegisterButtonHolder(BoosterButtonsHolder holder) => _holder = holder;
    public Vector3 GetBoosterButtonPosition(BoosterType type) => _holder.Alive() ? _holder.GetBoosterButtonPosition(type) : default;
}

/// <summary>The boosters' buttons in a row, those that the player gets first on the left.</summary>
public sealed class BoosterButtonsHolder : Component
{
    public const float Gap = 18;

    private readonly List<BoosterButtonController> buttons;
    private readonly Dictionary<BoosterType, Vector3> buttonPositionCache = [];

    public BoosterButtonsHolder(params List<BoosterButtonController> buttons)
    {
        this.buttons = buttons;
        Row(Gap, [.. buttons.ConvertAll(static button => button.SceneObject)]).With(this);
    }

    public void Activate()
    {
        buttons.Sort(static (one, other) => one.GetUnLockLevel().CompareTo(other.GetUnLockLevel()));
        for (var i = 0; i < buttons.Count; i++)
            buttons[i].SceneObject.SiblingIndex = i;
    }

    /// <summary>Where something belongs that the player gets at this level.</summary>
    public int PlaceOf(int unlockLevel) => buttons.Count(button => button.GetUnLockLevel() <= unlockLevel);

    /// <summary>Must be called when the buttons have stopped moving.</summary>
    public void CacheButtonPositions()
    {
        foreach (var button in buttons)
            buttonPositionCache[button.BoosterType] = button.Transform.Position;
    }

    public Vector3 GetBoosterButtonPosition(BoosterType type) => buttonPositionCache.TryGetValue(type, out var known)
        ? known
        : buttons.Find(button => button.BoosterType == type)?.Transform.Position ?? default;
}
