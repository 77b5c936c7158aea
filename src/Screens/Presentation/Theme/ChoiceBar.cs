using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>One of the things between which the player switches. Without an icon there is room for a longer name.</summary>
public readonly record struct Choice(string Icon, string Name, Action Choose);

/// <summary>A few names side by side. A plate slides to the one that is shown.</summary>
public sealed class ChoiceBar : Component
{
    public const float Height = 128;

    private const float Margin = 8, SlideSeconds = 0.2f;

    private readonly float _width;
    private readonly SceneObject _bar;
    private SceneObject? _plate;
    private int _choices;

    public ChoiceBar(float width)
    {
        _width = width;
        (_bar = Pieces.Card(Pieces.Dark, width, Height)).With(this);
    }

    private float Pitch => (_width - 2 * Margin) / _choices;

    public void Offer(params ReadOnlySpan<Choice> choices)
    {
        while (_bar.ChildCount > 0)
            _bar.Child(0).DestroyNow();
        _choices = choices.Length;
        _bar.Add(_plate = Pieces.Card(Pieces.Blue, Pitch, Height - 2 * Margin).At(0, 0));
        // Begins at the first choice, and never stops between two.
        Placing.RectOf(_plate).MotionOffset = new(PlaceOf(0), 0);
        List<LocalizedText> all = [];
        for (var place = 0; place < choices.Length; place++)
        {
            var (icon, name, choose) = choices[place];
            var words = Pieces.Label(name, Pieces.Words.At(52), Pitch - 50);
            all.Add(words);
            var face = icon.Length == 0
                ? Pieces.Folding(words, Height - 44).SceneObject
                : Pieces.Row(14, Pieces.Icon(icon, 70), Pieces.Hugging(words, Pitch - 130));
            _bar.Add(Pieces.Pressable(Pieces.Group(Pitch, Height, face.At(0, 0)), name, choose).SceneObject.At(PlaceOf(place), 0));
        }
        Pieces.Alike(all);
    }

    public void Show(int choice) => PartMotion.Of(_plate!).Offset(new(PlaceOf(choice), 0), SlideSeconds).Ease(Ease.OutQuad);

    private float PlaceOf(int choice) => (choice - (_choices - 1) / 2f) * Pitch;
}
