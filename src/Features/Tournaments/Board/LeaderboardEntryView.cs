using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Players;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>One player on the board: his rank, who he is, his points, and what his rank wins.</summary>
public sealed class LeaderboardEntryView : Component, IRow<LeaderboardEntryModel>
{
    public const float Width = 930, Height = 118, Pitch = 128, OwnWidth = 1056, OwnHeight = 150;

    private static readonly TextStyle WithPass = Ink with { Top = Color.Hex("C2600A"), Bottom = Color.Hex("A84A06") };

    private readonly Func<TooltipAnalyticData>? _tooltip;
    private readonly SceneObject _contentRect;
    private readonly LocalizedText _rankText, _playerName, _accumulationPointsText;
    private readonly AvatarDisplayer _avatar;
    private readonly RewardsHolderView _rewardsHolder;
    private readonly ScenarioBase _otherPlaceScenario;
    private readonly ScenarioBase[] _medalScenarios;

    /// <param name="tooltip">What reports tell of who looks into a prize.</param>
    /// <param name="isOwn">The player's own row is golden and stands out of the board.</param>
    public LeaderboardEntryView(Func<TooltipAnalyticData>? tooltip, bool isOwn = false)
    {
        _tooltip = tooltip;
        var (width, height, size) = isOwn ? (OwnWidth, OwnHeight, 1.2f) : (Width, Height, 1f);
        var margin = isOwn ? 60 : 16;
        SceneObject rank;
        SceneObject[] medals = [Icon("medal1", 92 * size), Icon("medal2", 92 * size), Icon("medal3", 92 * size)];
        var (ink, points) = isOwn ? (Number.On(Orange).At(54), Number.On(Orange).At(54)) : (Ink, Ink);
        _rewardsHolder = new RewardsHolderView { PictureSize = 70 * size, _hideInfoIcon = true };
        Group(width, height,
            _contentRect = Group(width, height,
                Card(isOwn ? Gold : Cream, width, height),
                Group(100, 100, rank = _rankText = Label("", isOwn ? ink : LargeInk, 100), medals[0], medals[1], medals[2]).Left(margin),
                (_avatar = new AvatarDisplayer(84 * size)).Left(margin + 116),
                (_playerName = Label("", ink, 300, align: -1)).Left(margin + 116 + 100 * size),
                Row(8, _accumulationPointsText = Hugging(Label("", points, 0), 170), Icon("star", 52 * size)).Right(margin + 150 * size),
                Group(130 * size, height, _rewardsHolder.At(0, 4)).Right(margin)))
            .With(this);
        (_otherPlaceScenario, _medalScenarios) = ([Only(rank)], [.. medals.Select(static ScenarioBase (medal) => [Only(medal)])]);
    }

    public GenericRewardsData? Rewards { get; private set; }
    public int Rank { get; private set; }

    public void SetData(LeaderboardEntryModel model)
    {
        _playerName.SetNonLocalizedText(model.name);
        _playerName.SceneObject.Get<Text>()!.Style = model.isPlayer ? Number.On(Orange).At(54) : NameStyle(model.frameIndex);
        _accumulationPointsText.SetNonLocalizedText($"{model.accumulationPoints}");
        _avatar.Initialize(model.iconId, model.SocialAvatarUrl, model.frameIndex);
        SetRank(model.rank);
        SetRewards(model.rewardsData);
        SetHidden(model.hidden);
    }

    /// <summary>Who has a pass is known by it.</summary>
    internal static TextStyle NameStyle(int frameIndex) => frameIndex is 1 or 2 ? WithPass : Ink;

    public void SetRank(int rank)
    {
        Rank = rank;
        _rankText.SetNonLocalizedText($"{rank}");
        (_medalScenarios.ElementAtOrDefault(rank - 1) ?? _otherPlaceScenario).ExecuteSafe();
    }

    public void SetRewards(GenericRewardsData? rewards)
    {
        if (rewards != null && rewards == Rewards)
            return;
        Rewards = rewards;
        _rewardsHolder.SetRewards(rewards, new TooltipAnalyticData(_tooltip?.Invoke() ?? default, Rank));
        _rewardsHolder.SceneObject.Active = rewards != null;
    }

    /// <summary>The row keeps its place.</summary>
    public void SetHidden(bool isHidden) => _contentRect.Active = !isHidden;
}
