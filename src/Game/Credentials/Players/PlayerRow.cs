using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Credentials.Players;

/// <summary>
/// One player in a table: place, picture, name and score. The own row is golden and stands out. Where places are worth something,
/// that is the largest thing in the row, and the score stands below the name.
/// </summary>
public sealed class PlayerRow : Component
{
    public const float Width = 922, Height = 148, Pitch = 159, OwnHeight = 156, PinnedWidth = 1050;

    /// <summary>The width of a list with such rows.</summary>
    public const float ListWidth = 966;

    public const float PictureSize = 106, PrizeSize = 90, ChestSize = 104, PrizeWidth = 274;

    private const float OwnWidth = 950;

    /// <summary>The style for players who have earned a frame.</summary>
    public static readonly TextStyle WithFrame = Ink with { Top = Color.Hex("C2600A"), Bottom = Color.Hex("A84A06") };

    /// <summary>Stands on the gold of the player's own row.</summary>
    public static readonly TextStyle OwnInk = Ink with { Top = Color.Hex("5E2A06"), Bottom = Color.Hex("5E2A06") };

    private static readonly TextStyle PaleInk = Ink with { Top = Color.Hex("6F5AA8"), Bottom = Color.Hex("6F5AA8") };

    private readonly bool _hasPrize;
    private readonly LocalizedText _rank, _score;
    private readonly ScenarioBase _ownLook, _otherLook, _withoutMedal;
    private readonly ScenarioBase[] _medals;

    /// <param name="picture">The player's picture.</param>
    /// <param name="prize">The prize for the place.</param>
    /// <param name="isPinned">Lies over a list, wider than it.</param>
    public PlayerRow(SceneObject picture, SceneObject? prize = null, bool isPinned = false)
    {
        _hasPrize = prize != null;
        SceneObject own, other, rank;
        SceneObject[] medals = [Icon("medal1", 112), Icon("medal2", 112), Icon("medal3", 112)];
        var ownWidth = isPinned ? PinnedWidth : OwnWidth;
        Group(ownWidth, OwnHeight,
            Group(ownWidth, OwnHeight, own = OwnRow(ownWidth, OwnHeight), other = Card(Cream, Width, Height).At(0, 0)).At(0, 0),
            // The contents have the list's columns, whatever the width of the row.
            Contents = Group(Width, Height,
                Group(120, 112, rank = _rank = Label("", LargeInk, 112), medals[0], medals[1], medals[2]).Left(8), picture.Left(132),
                (PlayerName = Nickname(Ink, 350, align: -1)).Left(270, _hasPrize ? 28 : 0),
                Icon("star", _hasPrize ? 54 : 88).Left(_hasPrize ? 270 : 630, _hasPrize ? -32 : 0),
                (_score = Label("", Ink, 186, align: -1)).Left(_hasPrize ? 332 : 726, _hasPrize ? -32 : 0)).At(0, isPinned ? 6 : 0))
            .With(this);
        if (prize != null)
            Contents.Add(Group(PrizeWidth, Height, prize.Left(0)).Right(16));
        _ownLook = [Only(own)];
        _otherLook = [Only(other)];
        _withoutMedal = [Only(rank)];
        _medals = [.. medals.Select(static ScenarioBase (medal) => [Only(medal)])];
    }

    public LocalizedText PlayerName { get; }

    /// <summary>Everything on the row's card.</summary>
    public SceneObject Contents { get; }

    public void SetRank(int rank)
    {
        _rank.SetNonLocalizedText($"{rank}");
        (_medals.ElementAtOrDefault(rank - 1) ?? _withoutMedal).ExecuteSafe();
    }

    public void SetScore(long score) => _score.SetNonLocalizedText(score.ToLocalizedLongFormatNumber("N0"));

    /// <summary>Brown on gold, ink on cream.</summary>
    public void Paint(bool isOwn, bool hasFrame)
    {
        (isOwn ? _ownLook : _otherLook).ExecuteSafe();
        var (rank, name, score) = isOwn ? (76f, 58f, 68f) : (68f, 50f, 58f);
        // Beside a prize there is less room.
        if (_hasPrize)
            score = 50;
        Set(_rank, rank, Ink);
        Set(PlayerName, name, hasFrame ? WithFrame : Ink);
        Set(_score, score, _hasPrize ? PaleInk : Ink);

        void Set(LocalizedText text, float size, TextStyle ink) => text.SceneObject.Get<Text>()!.Style = (isOwn ? OwnInk : ink).At(size);
    }
}
