using System.Numerics;
using Modules.InviteFriends.PopupJobs;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;
using Wait = Nelvora.Engine.Hosting.Wait;

namespace Modules.InviteFriends.View;

/// <summary>The part of the popup on which something happens: how inviting works, or who has joined, and below it the way to the next gift.</summary>
public sealed class InvitationStage : Component
{
    public const float Width = 986, Height = 1060;

    private const float PanelHeight = 560, BarWidth = 660;

    private readonly InviteFriendsViewConfigurations _timing = new();
    private readonly SceneObject _stepsHolder, _friendHolder, _endOfMissionHolder, _giftBox, _checkMark, _rewardBox, _nextGift, _completedText;
    private readonly LocalizedText _descriptionText, _step2LocalizationText;
    private readonly CommonProgressBar _progressBar;
    private readonly InviteFriendsRewardsHandler _rewards = new();
    private readonly CollectablesView _collectablesView = Group(0, 0).Add(new CollectablesView { collectableTemplate = static () => CollectablesView.Rising(150, secondsToSee: 0.6f) });

    public InvitationStage()
    {
        LocalizedText first = StepWords("Send your link"), last = StepWords("One step closer to a gift");
        Alike(first, _step2LocalizationText = StepWords(), last);
        Group(Width, Height,
            Meadow(PanelHeight,
                _stepsHolder = Header(PanelHeight, StageLights(Width, PanelHeight).At(0, 0), Row(-8, Step("share", first), Onwards(), Step("flag", _step2LocalizationText), Onwards(), Step("gift", last)).At(0, -46)).Top(0),
                _friendHolder = Group(Width, 300).At(0, 10).Off(),
                _endOfMissionHolder = Group(Width, PanelHeight, Sitting("bunny", 240, -260), OnPath(Icon("trophy", 340)), Sitting("fox", 240, 260)).At(0, 0).Off(),
                _descriptionText = Label("", LargeInk, 860, lines: 2).Bottom(34)),
            _progressBar = ProgressBar(BarWidth, 88, Green).Top(PanelHeight + 84, -60),
            Card(Sky, 128, 128, Icon("team", 96).At(0, 0)).Top(PanelHeight + 64, -396),
            Group(210, 210, _giftBox = Icon("gift", 200).At(0, 0), _checkMark = Icon("check", 180).At(0, 0).SceneObject.Off()).Top(PanelHeight + 14, 340),
            _rewardBox = Card(Gold, 900, 250, _nextGift = Label("Next gift", LargeInk, 330, align: -1, lines: 2).Left(50),
                _rewards.Right(60), _completedText = Label("You have won all the gifts!", LargeInk, 800, lines: 2).At(0, 0).SceneObject.Off()).Top(PanelHeight + 236),
            _collectablesView.Top(PanelHeight + 360))
            .With(this);
        _descriptionText.SceneObject.Off();
        _progressBar.CountsAhead = true;
    }

    /// <param name="goalLevel">A friend counts from this level on.</param>
    public void Prepare(PermanentAndBonusPairedData? mission, int goalLevel)
    {
        _rewards.SetRewards(mission);
        _step2LocalizationText.SetLocalization("invite_friends_popup_step_2", "Friend passes\nLevel {0}", goalLevel);
    }

    /// <summary>Nothing is new: the player sees how it works, or that there is nothing more to win.</summary>
    public void ShowRest(bool isMissionsOver)
    {
        Choose(isMissionsOver ? _endOfMissionHolder : _stepsHolder);
        if (isMissionsOver)
            ShowCompleted();
    }

    /// <summary>The steps make room for news.</summary>
    public void Tell(string key, string defaultText, params object[] parameters)
    {
        Choose(_friendHolder);
        _descriptionText.SetLocalization(key, defaultText, parameters);
        _descriptionText.SceneObject.Active = true;
        Play(Fade(_descriptionText, 1, _timing.DescriptionTextAfterFBFadeInDuration, from: 0));
    }

    public async Task EndTelling(bool isMissionsOver)
    {
        await Fade(_descriptionText, 0, _timing.DescriptionTextFadeAnimDuration).Execute();
        _descriptionText.SceneObject.Active = false;
        Choose(isMissionsOver ? _endOfMissionHolder : _stepsHolder);
    }

    public void SetProgressBarValue(int points, int target)
    {
        FillAlpha = 1;
        _progressBar.SetRatio(points, target);
    }

    public async Task AnimateProgressBarAsync(int from, int to, int target)
    {
        FillAlpha = 1;
        await _progressBar.PlayAnimation(from, to, target, _timing.ProgressBarFillAnimDuration);
    }

    /// <summary>One face after the other. Done when the second one has arrived, while others are still on their way.</summary>
    public async Task FlyFaces(int count, CancellationToken token)
    {
        count = Math.Min(count, _timing.MaximumAvatarCountToAnimate);
        var flights = new List<Task>();
        await Wait.Frames(_timing.DelayBeforeAvatarScalesStart, token);
        for (var i = 0; i < count; i++)
        {
            var (face, x) = (new InviteFriendsAvatarComponent(), (i - (count - 1) / 2f) * _timing.SpaceBetweenAvatars);
            _friendHolder.Add(face.At(x, 0));
            face.ShowSomebody();
            flights.Add(face.PlayScenarioAsync(new Vector2(-x - 300, -360), _timing.AvatarOffSetFixDuration, hasBurst: i % 2 == 0, token));
            await Wait.Seconds(_timing.DelayBetweenAvatarFly, token);
        }
        await flights[Math.Min(1, count - 1)];
        Bump();
    }

    /// <summary>The bar is full: the gift jumps, and what was in it flies to the player.</summary>
    public async Task GiveReward(PermanentAndBonusPairedData mission, CancellationToken token)
    {
        Play(Pulse(_giftBox, 1.4f));
        Play(Fade(_rewards, 0.25f));
        var collected = _collectablesView.PlayCollectAnimation(_rewardBox.Transform.Position, new GenericRewardsData(mission.AllRewards));
        await Wait.Seconds(_timing.DelayBetweenBarAndReward, token);
        await collected;
    }

    public async Task ShowNextMission(PermanentAndBonusPairedData next, CancellationToken token)
    {
        if (_progressBar.stepProgressImage is { } fill)
            await fill.FadeTo(0, _timing.ProgressBarFadeOutDuration);
        SetProgressBarValue(0, next.Points);
        await Wait.Seconds(_timing.DelayAfterCollectibleRewards, token);
        _rewards.SetRewards(next);
        Play(Pop(_rewards));
        Bump();
    }

    /// <summary>There is no next one.</summary>
    public void ShowCompleted()
    {
        if (_checkMark.Active)
            return;
        _giftBox.Active = _nextGift.Active = false;
        _checkMark.Active = _completedText.Active = true;
        _rewards.SetRewards(null);
        Play(Pop(_checkMark));
        Play(Pop(_completedText));
    }

    private float FillAlpha
    {
        set
        {
            if (_progressBar.stepProgressImage is { } fill)
                fill.Tint = fill.Tint with { A = value };
        }
    }

    private void Bump() => Play(Pulse(_progressBar, 1.12f));

    private void Choose(SceneObject panel)
    {
        foreach (var other in (SceneObject[])[_stepsHolder, _friendHolder, _endOfMissionHolder])
            other.Active = other == panel;
    }

    private static void Play(BaseCommand step) => step.Execute().Forget();

    /// <summary>They begin at one height, however many lines they take.</summary>
    private static LocalizedText StepWords(string text = "")
    {
        var words = Label(text, Ink.At(50), 256, lines: 3);
        words.SceneObject.Get<Text>()!.VerticalAlign = 1;
        return words;
    }

    private static SceneObject Onwards() => Icon("next", 56);
    private static SceneObject Step(string picture, LocalizedText words) => Card(Cream, 284, 400, Icon(picture, 156).Top(20), words.Top(192));
}
