using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Nelvora.Features.Masters.Boards;
using Nelvora.Game.Friends;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

/// <summary>One player in a table; the own row is golden.</summary>
public sealed class NelvoMasterLeaderBoardPlayerCardView : Component, IRow<IBaseLeaderBoardParticipantModel>
{
    public const float Width = 922, Height = 128, Pitch = 140;

    /// <summary>For who has earned a frame.</summary>
    private static readonly TextStyle WithFrame = Ink with { Top = Color.Hex("C2600A"), Bottom = Color.Hex("A84A06") };

    private readonly LocalizedText rankText, scoreText, _coins;
    private readonly SceneObject collectableContainer;
    private readonly FacebookProfileAvatarView iconDisplayer = new(92);
    private readonly LocalizedText nameText = Label("", Ink, 390, align: -1);
    private readonly ScenarioBase noMedalScenario, isPlayerCardScenario, isNotPlayerCardScenario;
    private readonly ScenarioBase[] _medalScenarios;

    public NelvoMasterLeaderBoardPlayerCardView() : this(Width, Height) { }

    public NelvoMasterLeaderBoardPlayerCardView(float width, float height)
    {
        SceneObject own, other, rank;
        SceneObject[] medals = [Icon("medal1", 100), Icon("medal2", 100), Icon("medal3", 100)];
        Group(width, height,
            Group(width, height, own = Card(Gold, width, height), other = Card(Cream, width, height)),
            Group(110, 110, rank = rankText = Label("", LargeInk, 104), medals[0], medals[1], medals[2]).Left(22),
            iconDisplayer.Left(142), nameText.Left(258),
            collectableContainer = Row(8, _coins = Hugging(Label("", Ink, 0), 110), Icon("coin", 54)).Right(250),
            Row(10, scoreText = Hugging(Label("", Ink, 0), 170), Icon("star", 62)).Right(30))
            .With(this);
        (isPlayerCardScenario, isNotPlayerCardScenario) = ([Only(own)], [Only(other)]);
        (noMedalScenario, _medalScenarios) = ([Only(rank)], [.. medals.Select(static ScenarioBase (medal) => [Only(medal)])]);
    }

    public void SetData(IBaseLeaderBoardParticipantModel row)
    {
        rankText.SetNonLocalizedText($"{row.Rank}");
        (_medalScenarios.ElementAtOrDefault(row.Rank - 1) ?? noMedalScenario).ExecuteSafe();
        scoreText.SetNonLocalizedText(row.TotalScore.ToLocalizedIntFormatNumber("N0"));
        (row.IsPlayer ? isPlayerCardScenario : isNotPlayerCardScenario).ExecuteSafe();
        row.ShowNameIn(nameText);
        nameText.SceneObject.Get<Text>()!.Style = row.FrameIndex is 0 or -1 ? Ink : WithFrame;
        iconDisplayer.Avatar.Initialize(row.IconType, row.SocialAvatarUrl, row.FrameIndex);
        iconDisplayer.InitFacebookBadge((row as FriendsLeaderBoardParticipantModel)?.RelationType);
        var coins = row is NelvoMasterLeaderBoardParticipantModel { CoinReward: var promised } ? promised : 0;
        collectableContainer.Active = coins > 0;
        _coins.SetNonLocalizedText($"{coins}");
    }
}
