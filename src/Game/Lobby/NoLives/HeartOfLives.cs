using Nelvora.Engine.Motion;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.NoLives;

/// <summary>A heart that shows the number of lives, and is filled accordingly.</summary>
public sealed class HeartOfLives : Component
{
    private const float Size = 330, Seconds = 0.5f;

    private readonly Image _filling = Icon("heart", Size);
    private readonly LocalizedText _number = Label("", PlayWords.At(160).On(Violet), 220);
    private int? _lives;

    public HeartOfLives()
    {
        _filling.Mode = ImageMode.FilledVertical;
        Group(Size, Size, Icon("heartEmpty", Size).At(0, 0), _filling.At(0, 0), _number.At(0, 6)).With(this);
    }

    /// <summary>Lives that came since the last time fill the heart with an animation.</summary>
    public void Show(int lives, int room)
    {
        if (_lives == lives)
            return;
        var share = (float)lives / Math.Max(room, 1);
        if (_lives == null)
            _filling.FillAmount = share;
        else
            _filling.FillTo(share, Seconds);
        _lives = lives;
        _number.SetNonLocalizedText($"{lives}");
    }
}
