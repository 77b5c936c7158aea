using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>The amount of a reward: large enough for a small window, and never on the picture.</summary>
/// <param name="picture">Stands in the middle of its place, and takes all of it.</param>
/// <param name="size">The original size of the picture.</param>
internal sealed class RewardAmount(SceneObject picture, float size = RewardView.Size)
{
    private const float LetterHeight = 0.72f, SmallerPicture = 0.82f, GapBeside = 8, GapBelow = 5;

    private readonly LocalizedText _words = Hugging(Label("", Number, 0), size);

    public SceneObject SceneObject => _words.Whole;
    public bool IsShown { get => _words.Whole.Active; set => _words.Whole.Active = value; }

    private Text Text => _words.SceneObject.Get<Text>()!;

    public void Write(string amount) => _words.SetNonLocalizedText(amount);

    /// <summary>Places both parts for a reward that is shown so high.</summary>
    /// <returns>The room that they need in a row.</returns>
    public Vector2 Arrange(float height, bool isBeside)
    {
        var (scale, hasAmount) = (height / size, IsShown && Text.Value.Length > 0);
        Text.Style = Ground.AmountOn(SceneObject).At(StepOf(FontSize(height, isBeside)) / scale);
        // The row makes no room for an amount that appears later.
        Text.MostWidth = size * (isBeside ? 3 : hasAmount ? 1.85f : 0.95f);
        var words = Text.PreferredSize ?? Vector2.Zero;
        Placing.RectOf(_words).SizeDelta = words;
        if (isBeside)
        {
            var gap = GapBeside / scale;
            picture.At(hasAmount ? -(words.X + gap) / 2 : 0, 0);
            _words.At((size + gap) / 2, 0);
            return new(height + (hasAmount ? (words.X + gap) * scale : 0), height);
        }
        var (letters, share) = (Text.Style.Size * LetterHeight + GapBelow, hasAmount ? SmallerPicture : 1);
        picture.Transform.LocalScale = new Vector3(share);
        picture.At(0, hasAmount ? letters / 2 : 0);
        // An amount that appears later has its place below the whole picture.
        _words.At(0, hasAmount ? -(size * share + GapBelow) / 2 : -(size + letters) / 2);
        return new(hasAmount ? MathF.Max(height, words.X * scale) : height, height);
    }

    /// <summary>Amounts grow slower than their pictures, or those of small ones can't be read.</summary>
    private static float FontSize(float height, bool isBeside) => isBeside ? MathF.Max(54, height * 0.62f) : 38 + height * 0.18f;
}
