/*
 * Builds the card's parts and switches between its looks: owned, missing, and missing but golden.
 * The constructor creates the parts for all the looks once, and later calls only show, hide, move
 * or recolour them, so a view can be reused for another card. Initialize calls ShowState first,
 * then UpdateRarity, which reads whether the frame is active, and then ShowName.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

public sealed partial class CardView
{
    private const int MaxRarity = 5;
    /// <summary>
    /// SecretHeight comes to 356 - 68 - 14 - 12 = 262. The secret starts at 22 and so ends at 284,
    /// just above the missing card's name at 288.
    /// </summary>
    private const float Edge = 14, PictureWidth = CardWidth - 2 * Edge, StarSize = 46, PlateHeight = 54,
        TwoLines = 68, PlateEnd = 356, SecretHeight = PlateEnd - TwoLines - Edge - 12;

    private static readonly Vector2 ArtSize = new(PictureWidth, PictureWidth * 121 / 111), GhostSize = new(PictureWidth - 30, SecretHeight - 8);

    private readonly Button _button;
    private readonly SceneObject _frame, _slot, _secret, _goldenSecret, _art, _plate, _stars, _starGround;
    private readonly AsyncImage _picture;
    private readonly LocalizedText _name, _missingName, _newBadge, _spareText;

    public CardView()
    {
        _art = Group(ArtSize.X, ArtSize.Y);
        _art.Add(new Image { KeepsAspect = true });
        _picture = _art.Add(new AsyncImage());
        _stars = Row(-3);
        for (var i = 0; i < MaxRarity; i++)
            _stars.Add(Icon("star", StarSize));
        // The fields are filled while the tree is put together. The two badges share a corner and
        // start hidden; ShowBadges shows the spare count only if the card isn't new, so they never
        // overlap.
        var card = Group(CardWidth, CardHeight,
            _frame = Card(Grey, CardWidth, CardHeight).Fill(),
            _slot = Card(Slot, CardWidth, CardHeight),
            _secret = Card(Lilac, PictureWidth - 16, SecretHeight, Label("?", new TextStyle(190, Lilac.Depth), 200).At(0, 0)).Top(Edge + 8),
            _goldenSecret = Card(Gold, PictureWidth - 16, SecretHeight, Label("?", new TextStyle(190, Gold.Depth), 200).At(0, 0)).Top(Edge + 8),
            _art.Top(Edge),
            _plate = TintedPlate(
                Color.White, PictureWidth + 8, PlateHeight, _name = Folding(Label("", SmallWords, PictureWidth - 36), TwoLines).At(0, 2))
                .Top(PlateEnd - PlateHeight),
            _missingName = Folding(Label("", SmallInk, PictureWidth - 22), TwoLines).Top(PlateEnd - TwoLines),
            _starGround = TintedPlate(Dark.Top, 5 * StarSize, StarSize - 2).Bottom(13),
            _stars.Bottom(12),
            _newBadge = Tag("New!", 126, Red, 62).Corner(Vector2.One, -14, -18).Turn(10).Off(),
            _spareText = Tag("", 92, Blue, 62).Corner(Vector2.One, -12, -16).Off());
        _button = Pressable(card, "card", OnClick);
        card.With(this);
    }

    /// <summary>Scales the card to this height; the letters are drawn for that size, so they stay sharp.</summary>
    public CardView Resize(float height)
    {
        // Measured against the fixed CardHeight, not the present scale, so repeated calls don't
        // add up.
        var scale = height / CardHeight;
        Transform.LocalScale = new Vector3(scale);
        // Hidden texts are included because a reused card may show them later.
        foreach (var text in SceneObject.GetAllInChildren<Text>(includeInactive: true))
            text.UnitScale = scale;
        return this;
    }

    /// <summary>A golden card that the player lacks is shown at least as a shadow.</summary>
    private void ShowState(bool isOwned, bool isRare, bool isFramed)
    {
        // Exactly one of three looks results: owned shows art and plate, missing shows slot and
        // secret, missing and rare shows faint art and the golden secret. Each value is set both
        // ways, so nothing remains of the former card.
        _frame.Active = isOwned || isRare || isFramed;
        _slot.Active = !isOwned && !isRare;
        _art.Active = isOwned || isRare;
        _secret.Active = _slot.Active;
        _goldenSecret.Active = !isOwned && isRare;
        // With a frame, the slot shrinks by 14 on each side so that the frame stays visible around
        // it.
        _slot.Fill(isFramed ? Edge : 0);
        // The card's own edge is further inside.
        _stars.Bottom(_slot.Active && isFramed ? 28 : 12);
        _missingName.Top(PlateEnd - TwoLines - (isFramed ? 6 : 0));
        _plate.Active = isOwned;
        _missingName.Whole.Active = !isOwned;
        var art = Placing.RectOf(_art.Top(isOwned ? Edge : Edge + 12));
        (art.SizeDelta, art.MotionAlpha, art.IsGrey) = isOwned ? (ArtSize, 1, false) : (GhostSize, 0.14f, true);
        Placing.RectOf(_stars).MotionAlpha = isOwned || isRare ? 1 : 0.5f;
    }

    /// <summary>
    /// The two numbers differ for rare cards: Initialize passes MaxRarity as the frame but the
    /// card's own rarity as the stars, so a rare card of rarity 4 has the top frame and four stars.
    /// </summary>
    private void UpdateRarity(int frame, int stars)
    {
        _frame.Get<Image>()!.Sprite = Surfaces.Card(RarityLook(frame));
        // Golden stars would vanish on gold.
        _starGround.Active = frame == MaxRarity && _frame.Active;
        for (var i = 0; i < MaxRarity; i++)
            _stars.Child(i).Active = i < stars;
    }

    private void ShowName(string key, Color setColor)
    {
        _plate.Get<Image>()!.Tint = setColor;
        _name.SceneObject.Get<Text>()!.Style = SmallWords.OnTint(setColor);
        _name.SetLocalization(key, "Card Name");
        _missingName.SetLocalization(key, "Card Name");
        // A name that needs two lines gets a higher plate, which hides a little more of the picture.
        var isLong = _name.SceneObject.Get<Text>()!.Layout.Lines.Count > 1;
        // The lines can be counted only after the style and text are set. The lower edge stays at
        // 356: a plate of 54 starts at 302, one of 72 at 284.
        var height = isLong ? TwoLines + 4 : PlateHeight;
        _plate.Top(PlateEnd - height);
        Placing.RectOf(_plate).SizeDelta = Placing.RectOf(_plate).SizeDelta with { Y = height };
    }
}
