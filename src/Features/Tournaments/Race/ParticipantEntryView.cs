using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Players;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Who runs on a lane: his rank, his name and how far he is. Before a level also his picture.</summary>
public sealed class ParticipantEntryView : Component
{
    public const float Width = 178, Height = 184, WidthWithPicture = 188, HeightWithPicture = 300;

    private readonly AvatarDisplayer? _avatarIconImage;
    private readonly LocalizedText _playerName, _pointsText;
    private readonly LocalizedText[] _medals;
    private readonly ScenarioBase _showScenario, _idleOnScenario, _idleOffScenario;
    private bool _hasPlace;

    /// <param name="isOwn">Golden.</param>
    /// <param name="hasPicture">Otherwise his runner shows who he is.</param>
    public ParticipantEntryView(bool isOwn, bool hasPicture)
    {
        var (width, height) = hasPicture ? (WidthWithPicture, HeightWithPicture) : (Width, Height);
        _medals = [Tag("", 52, Orange, 52), Tag("", 52, Silver, 52), Tag("", 52, Bronze, 52), Tag("", 52, Violet, 52)];
        var card = Card(isOwn ? Gold : Cream, width, height,
            (_playerName = Label("", Ink.At(40), width - 8, lines: 2)).Bottom(60),
            Row(4, Icon("star", 42), _pointsText = Hugging(Label("", Ink.At(42), 0), 104)).Bottom(12));
        if (hasPicture)
            card.Add((_avatarIconImage = new AvatarDisplayer(130)).Top(18).Whole);
        // In the corner, where it hides no face.
        var medals = Group(52, 52, [.. _medals.Select(static medal => medal.Whole)]);
        card.Add(hasPicture ? medals.Corner(Vector2.UnitY, -10, -16) : medals.Top(-30));
        Group(width, height, card.At(0, 0)).With(this);
        (_showScenario, _idleOnScenario, _idleOffScenario) = ([Pop(card)], [Show(card)], [Hide(card)]);
    }

    public string hUserId { get; private set; } = "";
    public bool IsPlayer { get; private set; }

    /// <summary>The lowest number that a medal shows.</summary>
    public int _minRankToDisplay { get; init; } = 1;

    public void SetViewData(LeaderboardEntryModel player)
    {
        (hUserId, IsPlayer) = (player.hUserId, player.isPlayer);
        _playerName.SetNonLocalizedText(Markup.Escape(player.name));
        _playerName.SceneObject.Get<Text>()!.Style = LeaderboardEntryView.NameStyle(player.frameIndex).At(40);
        _hasPlace = !player.HasNoPlaceYet;
        ShowRank(player.rank);
        ShowPoints(player.accumulationPoints, player.ShouldShowTargetPoint ? player.targetPoint : 0);
        _avatarIconImage?.Initialize(player.iconId, player.SocialAvatarUrl, player.frameIndex);
    }

    public void ShowRank(int rank)
    {
        rank = Math.Max(rank, _minRankToDisplay);
        for (var i = 0; i < _medals.Length; i++)
            _medals[i].Whole.Active = _hasPlace && i == Math.Min(rank, _medals.Length) - 1;
        _medals[Math.Min(rank, _medals.Length) - 1].SetNonLocalizedText($"{rank}");
    }

    /// <param name="points">So far.</param>
    /// <param name="target">0 where nobody needs to know it.</param>
    public void ShowPoints(long points, int target) => _pointsText.SetNonLocalizedText(target > 0 ? $"{points}/{target}" : $"{points}");

    public void PlayShowScenario() => _showScenario.ExecuteSafe();
    public void PlayIdleOnScenario() => _idleOnScenario.ExecuteSafe();
    public void PlayIdleOffScenario() => _idleOffScenario.ExecuteSafe();
}
