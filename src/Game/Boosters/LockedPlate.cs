using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Boosters;

/// <summary>The plate on the button of a booster that isn't unlocked yet.</summary>
public sealed class LockedPlate : Component
{
    private readonly SceneObject _lock = Icon("lock", 84);
    private readonly LocalizedText _words = Label("", Words.At(54), BoosterButtonController.Size - 36);
    private int? _level;

    public LockedPlate()
    {
        var slot = Group(BoosterButtonController.Size, BoosterButtonController.Size, _lock, _words.At(0, -44));
        slot.Add(new Image { Sprite = Surfaces.Sunk(Hollow, 50), Mode = ImageMode.Sliced });
        slot.With(this);
        Tell(true);
    }

    /// <summary>Only the next plate to be unlocked shows its level. The others show theirs when they are tapped.</summary>
    public static void TellNext(params IEnumerable<LockedPlate> plates)
    {
        var locked = plates.Where(static plate => plate.SceneObject.Active).ToList();
        var next = locked.Where(static plate => plate._level != null).MinBy(static plate => plate._level);
        foreach (var plate in locked)
            plate.Tell(plate == next);
    }

    /// <param name="level">The level that unlocks it, or null if it is unknown.</param>
    public void Show(int? level)
    {
        _level = level;
        _words.SetNonLocalizedText(level is { } known ? LocalizationUtil.GetLocalizedLevelText(known) : "");
    }

    private void Tell(bool isNext)
    {
        _words.SceneObject.Active = isNext;
        _lock.At(0, isNext ? 28 : 6);
        Placing.RectOf(_lock).MotionAlpha = isNext ? 1 : 0.5f;
    }
}
