using Nelvora.Engine;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>How much of a button's height its words may take.</summary>
    private const float FaceShare = 0.84f;

    private const float IconShare = 0.62f, SmallHeight = 120, Fingertip = 150;

    public static Button Button(string text, Action click, Look? look = null, float width = 600, float height = 176, string? icon = null)
    {
        look ??= Green;
        var depth = DepthOf(height);
        var style = ButtonWords.On(look).At(WordsOf(height));
        var room = RoomOf(width, height);
        var face = Group(width, height - depth).Top(0);
        if (icon == null)
            face.Add(Folding(Label(text, style, room), (height - depth) * FaceShare).At(0, 0));
        else
            face.Add(Row(18, Icon(icon, height * IconShare * 0.8f), Hugging(Label(text, style, 0), room - height * IconShare)).At(0, 0));
        return Pressable(Plate(Surfaces.Raised(look, height, RadiusOf(height), depth), width, height, face), text, click);
    }

    /// <summary>A button that sells something, with its price behind the words.</summary>
    /// <param name="text">The words on the button.</param>
    /// <param name="click">Called by a tap.</param>
    /// <param name="price">The label of the price, which can change.</param>
    /// <param name="currency">The picture before the price. Null if the price text names its own currency.</param>
    /// <param name="width">The width of the whole button.</param>
    /// <param name="icon">A picture before the words.</param>
    /// <param name="look">Green, unless something else on the page matters more.</param>
    public static Button PriceButton(
        string text, Action click, out LocalizedText price, string? currency = "coin",
        float width = 600, float height = 176, string? icon = null, Look? look = null)
    {
        const float gap = 18, priceShare = 0.3f;
        look ??= Green;
        var (depth, picture) = (DepthOf(height), height * 0.44f);
        var style = ButtonWords.On(look).At(WordsOf(height));
        var room = RoomOf(width, height) - gap - (icon == null ? 0 : picture + gap) - (currency == null ? 0 : picture + gap / 2);
        price = Hugging(Label("", style, 0), room * priceShare);
        var cost = currency == null ? price.SceneObject : Row(gap / 2, Icon(currency, picture), price);
        var words = Hugging(Label(text, style, 0), room * (1 - priceShare));
        Alike(words, price);
        var face = Group(width, height - depth, (icon == null ? Row(gap, words, cost) : Row(gap, Icon(icon, picture), words, cost)).At(0, 0)).Top(0);
        return Pressable(Plate(Surfaces.Raised(look, height, RadiusOf(height), depth), width, height, face), text, click);
    }

    /// <summary>A button with a text that the view can change.</summary>
    public static Button Button(LocalizedText words, Action click, Look? look = null, float width = 600, float height = 176)
    {
        var depth = DepthOf(height);
        return Pressable(
            Plate(Surfaces.Raised(look ?? Green, height, RadiusOf(height), depth), width, height, words.At(0, depth / 2)), "button", click);
    }

    /// <summary>The words for such a button.</summary>
    public static LocalizedText ButtonLabel(Look? look = null, float width = 600, float height = 176) =>
        Folding(Label("", ButtonWords.On(look ?? Green).At(WordsOf(height)), RoomOf(width, height)), (height - DepthOf(height)) * FaceShare);

    /// <summary>Plays a video; its words change. Coins and lightnings can be seen on its violet.</summary>
    public static Button VideoButton(Action click, out LocalizedText words, float width = 620, float height = 160) =>
        VideoButton(click, out words, out _, out _, width, height);

    /// <summary>The picture of a video is grey until there is one.</summary>
    public static Button VideoButton(Action click, Func<bool> isThere, out LocalizedText words, float width = 620, float height = 160)
    {
        var button = VideoButton(click, out words, out var picture, out var waiting, width, height);
        button.SceneObject.Add(new VideoAwaiting(picture, waiting, isThere));
        return button;
    }

    /// <param name="click">Called by a tap.</param>
    /// <param name="words">Change.</param>
    /// <param name="picture">Gives way while the video is awaited.</param>
    /// <param name="waiting">Takes its place.</param>
    /// <param name="width">The width of the whole button; the height, too, is that of the whole button.</param>
    public static Button VideoButton(
        Action click, out LocalizedText words, out SceneObject picture, out SceneObject waiting, float width = 620, float height = 160)
    {
        const float gap = 18;
        var (depth, size) = (DepthOf(height), height * IconShare * 0.8f);
        words = Hugging(Label("", ButtonWords.On(Violet).At(WordsOf(height)), 0), RoomOf(width, height) - size - gap);
        var grey = Icon("video", size);
        grey.IsGrey = true;
        var place = Group(size, size, picture = Icon("video", size).At(0, 0), waiting = grey.At(0, 0).SceneObject.Off());
        waiting.Add(new Floating(height: 0, seconds: 1.6f, swing: 12));
        var face = Group(width, height - depth, Row(gap, place, words).At(0, 0)).Top(0);
        return Pressable(Plate(Surfaces.Raised(Violet, height, RadiusOf(height), depth), width, height, face), "button", click);
    }

    /// <summary>A square one with a picture, which may be turned by degrees to the left.</summary>
    public static Button IconButton(string icon, Action click, Look? look = null, float size = 150, float turn = 0, float share = IconShare)
    {
        var depth = DepthOf(size);
        var face = Surfaces.Raised(look ?? Blue, size, RadiusOf(size), depth);
        var button = Pressable(Plate(face, size, size, Icon(icon, size * share).At(0, depth / 2).Turn(turn)), icon, click);
        if (size < Fingertip)
            button.SceneObject.Add(Touchable(Group(Fingertip, Fingertip)).At(0, 0));
        return button;
    }

    /// <summary>Makes any part react to a click.</summary>
    public static Button Pressable(SceneObject part, string name, Action click)
    {
        part.Name = name;
        // A part that fills its place doesn't shrink when it is pressed: there would be a gap around it.
        var rect = Placing.RectOf(part);
        var button = Touchable(part).Add(new Button { GivesWay = rect.AnchorMin == rect.AnchorMax });
        button.Clicked += click;
        return button;
    }

    /// <summary>Makes a part catch touches for the button above it. Parts that stick out of their button need this.</summary>
    public static SceneObject Touchable(SceneObject part)
    {
        if (part.Get<Graphic>() is { } graphic)
            graphic.RaycastTarget = true;
        else
            part.Add(new Image { Tint = Color.Clear, RaycastTarget = true });
        return part;
    }

    private static float DepthOf(float height) => height < SmallHeight ? 10 : height < 200 ? 15 : 20;
    /// <summary>Returns the room for words between the round corners.</summary>
    private static float RoomOf(float width, float height) => width - MathF.Min(height * 0.5f, width * 0.2f);
    /// <summary>The size of the letters on a button. On small ones, they take a larger share of the height, so that they stay readable.</summary>
    private static float WordsOf(float height) => MathF.Min(ButtonWords.Size, height * (height < 140 ? 0.49f : 0.44f));
    private static float RadiusOf(float height) => height < SmallHeight ? 30 : height < 200 ? 50 : 62;

    private sealed class VideoAwaiting(SceneObject picture, SceneObject waiting, Func<bool> isThere) : Component, IEachFrame
    {
        public void EachFrame() => waiting.Active = !(picture.Active = isThere());
    }
}
