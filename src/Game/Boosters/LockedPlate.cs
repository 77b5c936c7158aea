using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Boosters;

/// <summary>The plate on the button of a booster that isn't unlocked yet.</summary>
public sealed class LockedPlate : Component
{
    public LockedPlate()
    {
        var slot = Group(BoosterButtonController.Size, BoosterButtonController.Size, Icon("lock", 84).At(0, 28), Level.At(0, -44));
        slot.Add(new Image { Sprite = Surfaces.Sunk(Hollow, 50), Mode = ImageMode.Sliced });
        slot.With(this);
    }

    /// <summary>In letters as large as on the other plates, whose maker sees to that.</summary>
    public LocalizedText Level { get; } = Label("", Words.At(54), BoosterButtonController.Size - 30);

    /// <param name="level">The level that unlocks it, or null if it is unknown.</param>
    public void Show(int? level) => Level.SetNonLocalizedText(level is { } known ? LocalizationUtil.GetLocalizedLevelText(known) : "");
}
