/*
 * Draws the invitation scene above its progress bar, and offers the steps from which a caller
 * builds the animation. Prepare and SetProgressBarValue set up the picture. ShowMessage and
 * HideMessage switch between the prizes and the friends, and FlyFaces belongs between them, as its
 * faces are added to the friends' group. Once the bar is full, GiveReward is followed by
 * ShowNextMission or ShowCompleted.
 */
using Modules.InviteFriends.PopupJobs;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.InviteFriends.View;

/// <summary>Shows the next gift with friends around it, or the friends who have just joined. The progress towards the gift is below them.</summary>
public sealed class InvitationStage : Component
{
    public const float Width = 986, Height = 1146;

    /// <summary>Heights above the middle of the picture.</summary>
    private const float PrizesMiddle = 86, FacesMiddle = 60;

    private const float SceneHeight = 910, BarWidth = 740, BarHeight = 92;

    private readonly InviteFriendsViewConfigurations _timing = new();
    /// <summary>
    /// Two pairs that take turns: the prizes with the friends, and the gift box with the trophy.
    /// </summary>
    private readonly SceneObject _prizes, _friendHolder, _giftBox, _trophy;
    private readonly LocalizedText _descriptionText, _step2LocalizationText, _completedText;
    private readonly CommonProgressBar _progressBar;
    private readonly InviteFriendsRewardsHandler _rewards = new();
    private readonly CollectablesView _collectablesView = Group(0, 0)
        .Add(new CollectablesView { collectableTemplate = static () => CollectablesView.Rising(150, secondsToSee: 0.6f) });

    public InvitationStage()
    {
        // The bar starts at 910 - 46 + 12 = 876, so it overlaps the scene's lower edge. The team
        // card sits at its left end, at 40 - 370 = -330. The collected pieces start at 455 - 86 =
        // 369, the height of the prizes, but outside their group, so they don't fade with it.
        Group(Width, Height,
            Meadow(SceneHeight,
                Glow(760).At(0, PrizesMiddle),
                _giftBox = OnPath(Icon("gift", 290)), _trophy = OnPath(Icon("trophy", 460)).Off(),
                Waving("panda", 264, -306), Somebody(Stance.Cheering, "cat", 264, 306),
                Twinkles(860, 380).At(0, PrizesMiddle))
                .Add(_prizes = Group(Width, 400, Label("Next gift", LargeInk, 800).At(0, 176), _rewards.At(0, 0)).At(0, PrizesMiddle))
                .Add(_friendHolder = Group(Width, 300, _descriptionText = Label("", LargeInk, 880, lines: 2).At(0, 170)).At(0, FacesMiddle).Off()),
            _progressBar = ProgressBar(BarWidth, BarHeight, Green).Top(SceneHeight - BarHeight / 2 + 12, 40),
            Card(Sky, 132, 132, Icon("team", 100).At(0, 0)).Top(SceneHeight - 54, 40 - BarWidth / 2),
            _step2LocalizationText = Label("", LargeInk, 880, lines: 2).Top(SceneHeight + 92),
            _completedText = Label("You have won all the gifts!", LargeInk, 880, lines: 2).Top(SceneHeight + 92),
            _collectablesView.Top(SceneHeight / 2 - PrizesMiddle))
            .With(this);
        _prizes.Add(new Ground(Sky));
        _completedText.SceneObject.Off();
    }

    /// <param name="goalLevel">A friend counts from this level on.</param>
    public void Prepare(PermanentAndBonusPairedData? mission, int goalLevel)
    {
        _rewards.SetRewards(mission);
        _step2LocalizationText.SetLocalization("invite_friends_popup_step_2", "Friend passes\nLevel {0}", goalLevel);
    }

    /// <summary>Shows a message in place of the prizes.</summary>
    public void ShowMessage(string key, string defaultText, params object[] parameters)
    {
        _prizes.Active = false;
        _friendHolder.Active = true;
        _descriptionText.SetLocalization(key, defaultText, parameters);
        // Starts from 0, since HideMessage leaves the text invisible and a new one should appear
        // gradually.
        Play(Fade(_descriptionText, 1, _timing.DescriptionTextAfterFBFadeInDuration, from: 0));
    }

    public async Task HideMessage()
    {
        await Fade(_descriptionText, 0, _timing.DescriptionTextFadeAnimDuration).Execute();
        // Once the trophy is there, no gift is left, so the prizes must stay hidden.
        _prizes.Active = !_trophy.Active;
        _friendHolder.Active = false;
    }

    public void SetProgressBarValue(int points, int target)
    {
        // ShowNextMission fades the fill out, so it has to be made visible again before it shows a
        // value.
        FillAlpha = 1;
        _progressBar.SetRatio(points, target);
    }

    public async Task AnimateProgressBarAsync(int from, int to, int target)
    {
        FillAlpha = 1;
        await _progressBar.PlayAnimation(from, to, target, _timing.ProgressBarFillAnimDuration);
    }

    /// <summary>
    /// Lets the friends' faces fly in one after another. Completes when the second one has arrived, while others may still be flying.
    /// </summary>
    public async Task FlyFaces(int count, CancellationToken token)
    {
        // Needs a count of at least 1, since the wait at the end picks one of the flights.
        count = Math.Min(count, _timing.MaximumAvatarCountToAnimate);
        var flights = new List<Task>();
        await Wait.Frames(_timing.DelayBeforeAvatarScalesStart, token);
        for (var i = 0; i < count; i++)
        {
            // Spreads the faces evenly around the middle: three get the factors -1, 0 and 1, two
            // get -0.5 and 0.5. Dividing by a whole 2 would push even counts off centre.
            var (face, x) = (new InviteFriendsAvatarComponent(), (i - (count - 1) / 2f) * _timing.SpaceBetweenAvatars);
            _friendHolder.Add(face.At(x, 0));
            face.ShowSomebody();
            // The target is relative to the face. Taking away x makes all of them meet at -330,
            // where the team card is. The height, -455 - 60 = -515, leads from the friends' group
            // to the scene's lower edge. Every other face has a burst, beginning with the first.
            flights.Add(face.PlayScenarioAsync(
                new Vector2(-x - 330, -SceneHeight / 2 - FacesMiddle), _timing.AvatarOffSetFixDuration, hasBurst: i % 2 == 0, token));
            await Wait.Seconds(_timing.DelayBetweenAvatarFly, token);
        }
        // With one face, the index is 0, so its own flight is awaited. With more, it is 1, the
        // second.
        await flights[Math.Min(1, count - 1)];
        Bump();
    }

    /// <summary>When the bar is full, the gift jumps and its contents fly to the player.</summary>
    public async Task GiveReward(PermanentAndBonusPairedData mission, CancellationToken token)
    {
        Play(Pulse(_giftBox, 1.4f));
        Play(Fade(_prizes, 0));
        // Started before the delay and awaited after it, so the two overlap: the method takes as
        // long as the longer one.
        var collected = _collectablesView.PlayCollectAnimation(_rewards.Transform.Position, new GenericRewardsData(mission.AllRewards));
        await Wait.Seconds(_timing.DelayBetweenBarAndReward, token);
        await collected;
    }

    public async Task ShowNextMission(PermanentAndBonusPairedData next, CancellationToken token)
    {
        // The full bar fades out before it is set to 0, so it isn't seen jumping back.
        if (_progressBar.stepProgressImage is { } fill)
            await fill.FadeTo(0, _timing.ProgressBarFadeOutDuration);
        SetProgressBarValue(0, next.Points);
        await Wait.Seconds(_timing.DelayAfterCollectibleRewards, token);
        // Changed only now, while the prizes are still faded out by GiveReward, so that the swap
        // isn't seen.
        _rewards.SetRewards(next);
        Play(Pop(_prizes));
        Bump();
    }

    /// <summary>Called if there is no next mission.</summary>
    public void ShowCompleted()
    {
        // The trophy doubles as the sign that this has already run, so a repeated call doesn't
        // play the animation again.
        if (_trophy.Active)
            return;
        // The line about the next step has to go, because the final text is in the same place.
        _giftBox.Active = _prizes.Active = _step2LocalizationText.SceneObject.Active = false;
        _trophy.Active = _completedText.SceneObject.Active = true;
        Play(Pop(_trophy));
        Play(Pop(_completedText));
    }

    private float FillAlpha
    {
        // Changes only the opacity and keeps the colour. Without a fill image, nothing happens.
        set
        {
            if (_progressBar.stepProgressImage is { } fill)
                fill.Tint = fill.Tint with { A = value };
        }
    }

    private void Bump() => Play(Pulse(_progressBar, 1.12f));

    /// <summary>
    /// For effects that run beside the awaited steps and mustn't hold them up.
    /// </summary>
    private static void Play(BaseCommand step) => step.Execute().Forget();
}
