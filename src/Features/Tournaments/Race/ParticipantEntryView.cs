using Nelvora.Engine.Drawing;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>A lane's runner: rank and name. Before a level, where no running animals are shown, also the picture and the progress.</summary>
public sealed class ParticipantEntryView : Component
{
    public const float Width = 178, Height = 136, WidthWithPicture = 146, HeightWithPicture = 204;

    private const float NameSize = 50, NameMargin = 4, NameHeight = 46, AboveEdge = 10, AbovePoints = 46;

    private readonly SceneObject _card;
    private readonly AvatarDisplayer? _avatarIconImage;
    private readonly LocalizedText? _pointsText;
    private readonly LocalizedText[] _medals;
    private readonly ScenarioBase _showScenario, _idleOnScenario, _idleOffScenario, _newRankScenario;
    private int _rank;

    /// <param name="isOwn">Golden.</param>
    /// <param name="hasPicture">If false, the runner on the lane shows the picture and the progress.</param>
    public ParticipantEntryView(bool isOwn, bool hasPicture)
    {
        var (width, height, nameHeight, belowName) =
            hasPicture ? (WidthWithPicture, HeightWithPicture, NameHeight, AbovePoints) : (Width, Height, 88, 20);
        var medal = hasPicture ? 46 : 52;
        _medals = [.. ((Look[])[Winner, Silver, Bronze, Violet]).Select(look => Tag("", medal, look, medal))];
        var card = _card = Card(
            isOwn ? Gold : hasPicture ? Sky : Cream, width, height,
            (PlayerName = Folding(Nickname(Ink.At(hasPicture ? 42 : NameSize), width - 2 * NameMargin), nameHeight)).Bottom(belowName));
        if (hasPicture)
        {
            card.Add((_avatarIconImage = new AvatarDisplayer(102)).Top(8).Whole);
            card.Add((_pointsText = Label("", Ink.At(42), width - 2 * NameMargin)).Bottom(AboveEdge).SceneObject);
        }
        // At the picture's lower corner, so that it doesn't cover the face.
        var medals = Group(medal, medal, [.. _medals.Select(static medal => medal.Whole)]);
        card.Add(hasPicture ? medals.At(-42, 9) : medals.Top(-30));
        Group(width, height, card.At(0, 0)).With(this);
        _showScenario = [Pop(card)];
        _idleOnScenario = [Show(card)];
        _idleOffScenario = [Hide(card)];
        _newRankScenario = [Pulse(medals, 1.5f, 0.3f)];
    }

    /// <summary>Alike in all lanes, whose makers see to that.</summary>
    public LocalizedText PlayerName { get; }
    public string hUserId { get; private set; } = "";
    public bool IsPlayer { get; private set; }

    /// <summary>The lowest number that a medal shows.</summary>
    public int _minRankToDisplay { get; init; } = 1;

    public void SetViewData(LeaderboardEntryModel player)
    {
        hUserId = player.hUserId;
        IsPlayer = player.isPlayer;
        PlayerName.SetNonLocalizedText(Markup.Escape(player.name));
        PlayerName.SceneObject.Get<Text>()!.Style = LeaderboardEntryView.NameStyle(player.frameIndex).At(NameSize);
        ShowRank(player.rank);
        _pointsText?.SetNonLocalizedText(
            player.ShouldShowTargetPoint ? $"{player.accumulationPoints}/{player.targetPoint}" : $"{player.accumulationPoints}");
        _avatarIconImage?.Initialize(player.iconId, player.SocialAvatarUrl, player.frameIndex);
    }

    /// <summary>Gives the name more room, or less.</summary>
    /// <param name="width">The new width.</param>
    /// <param name="hasPoints">Set to false while nobody has any.</param>
    public void Widen(float width, bool hasPoints)
    {
        _pointsText!.SceneObject.Active = hasPoints;
        // In place of the points, a long name has a second line.
        PlayerName.Bottom(hasPoints ? AbovePoints : 8);
        foreach (var part in (SceneObject[])[SceneObject, _card])
            Placing.RectOf(part).SizeDelta = Placing.RectOf(part).SizeDelta with { X = width };
        Placing.RectOf(PlayerName.SceneObject).SizeDelta = new Vector2(width - 2 * NameMargin, hasPoints ? NameHeight : 2 * NameHeight);
    }

    public void ShowRank(int rank)
    {
        rank = Math.Max(rank, _minRankToDisplay);
        for (var i = 0; i < _medals.Length; i++)
            _medals[i].Whole.Active = i == Math.Min(rank, _medals.Length) - 1;
        _medals[Math.Min(rank, _medals.Length) - 1].SetNonLocalizedText($"{rank}");
        if (_rank != 0 && rank != _rank)
            _newRankScenario.ExecuteSafe();
        _rank = rank;
    }

    public void PlayShowScenario() => _showScenario.ExecuteSafe();
    public void PlayIdleOnScenario() => _idleOnScenario.ExecuteSafe();
    public void PlayIdleOffScenario() => _idleOffScenario.ExecuteSafe();
}
