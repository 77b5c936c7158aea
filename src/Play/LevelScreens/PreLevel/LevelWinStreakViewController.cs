/*
 * Draws the streak card in one of two forms: a lock with the level that opens it, or a row of step
 * discs beside the gifts. TryActivate asks the service which form applies, and hides the card if
 * the feature isn't active. Both forms are built anew inside _content, which Clear empties first,
 * so that repeated openings don't pile up pieces. After a loss the reached steps are drawn once
 * more, then their discs fall and the card is redrawn at step 0.
 */
using Modules.Gift.Scripts;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Widgets;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Common.Common;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>The streak's steps, and the gifts that the present one brings into the next level. A tap explains them.</summary>
public sealed class LevelWinStreakViewController : Component
{
    public const float Height = 162;

    private const int FirstActivationStep = 1;
    private const float Width = 896, Margin = 34, NamePlace = 16, StepsPlace = 18, PresentSize = 60, BetweenPresents = 9, PresentsHeight = 108,
        LongestWay = 200, BeforePresents = 50, LockSize = 52;

    private readonly SceneObject _content;
    /// <summary>
    /// The card can be tapped while locked too, so OnInfoClick needs this flag to know whether
    /// there is anything to explain.
    /// </summary>
    private bool _hasInfo;

    public LevelWinStreakViewController() =>
        Pressable(Card(Cream, Width, Height, _content = Group(Width, Height).At(0, 0)), "lucky start", OnInfoClick)
            .SceneObject.With(new TutorialObject(TutorialIdMap.LevelWinStreak)).With(this);

    /// <param name="isRestartScreen">The last attempt has just ended the streak.</param>
    public bool TryActivate(ILevelWinStreakService? service, bool isRestartScreen)
    {
        // A null service isn't equal to true either, so a missing service hides the card just as
        // an inactive feature does.
        if (service?.GetFeatureActiveState() != true)
            return SceneObject.Active = false;
        SceneObject.Active = true;
        var isUnlocked = service.GetFeatureUnlockedState();
        _hasInfo = isUnlocked && service.MaxSteps is 3 or 5;
        if (!isUnlocked)
        {
            ShowLock(service.FeatureUnlockLevel);
            return true;
        }
        var isLost = isRestartScreen && service.HasRewardsToLoose();
        // A player at step 0 who hasn't seen the tutorial is moved to step 1 before drawing, so
        // the first gifts appear in colour and not grey. A lost streak is left out, or the loss
        // would be followed by a gift.
        if (!isLost && service.GetCurrentStep() == 0 && !service.HasTutorialBeenShown())
            service.SetStep(FirstActivationStep);
        Show(service.GetStepRewards(), isLost ? service.InitialProgress : service.GetCurrentStep(), service.MaxSteps, isLost);
        return true;
    }

    internal void Show(IReadOnlyList<LevelWinStreakStep> rewards, int step, int all, bool isLost)
    {
        // These discs live in _content, and the redraw at step 0 destroys them. It is therefore
        // handed to Lose as the last step of the scenario and not called at once.
        var discs = ShowSteps(rewards, step, all);
        if (isLost)
            Lose(discs, () => ShowSteps(rewards, 0, all));
    }

    public void Deactivate() => SceneObject.Active = false;

    private void Clear()
    {
        // The loop relies on DestroyNow taking the child out of the group at once, since it ends
        // only when the count reaches 0.
        while (_content.ChildCount > 0)
            _content.Child(0).DestroyNow();
    }

    private void ShowLock(int level)
    {
        Clear();
        var words = Label("", Ink, Width - 2 * Margin - LockSize, align: -1);
        words.SetLocalization("booster_locked_button", "Unlocks at level {0}", level);
        _content.Add(Label("Lucky start", Ink, Width - 2 * Margin, align: -1).Corner(new(0, 1), Margin, NamePlace).SceneObject)
            .Add(Icon("lock", LockSize).Corner(new(0, 0), Margin, StepsPlace).SceneObject)
            .Add(words.Corner(new(0, 0), Margin + LockSize + BetweenPresents, StepsPlace).SceneObject);
    }

    /// <returns>The discs of the steps that are reached, with the way to each.</returns>
    private List<SceneObject> ShowSteps(IReadOnlyList<LevelWinStreakStep> rewards, int reached, int all)
    {
        Clear();
        var presents = Presents(rewards, reached);
        // Four gifts need a plate of 4 * 69 + 36 = 312, which leaves 896 - 68 - 312 - 50 = 466 for
        // the title and the discs.
        var room = Width - 2 * Margin - Placing.RectOf(presents).SizeDelta.X - BeforePresents;
        _content.Add(presents.Right(Margin / 2)).Add(Label("Lucky start", Ink, room, align: -1).Corner(new(0, 1), Margin, NamePlace).SceneObject);
        var way = new StepDiscs(all, MathF.Min(room, StepDiscs.Size + LongestWay * (all - 1)));
        _content.Add(way.SceneObject.Corner(new(0, 0), Margin, StepsPlace));
        return way.Reach(reached);
    }

    /// <summary>Grey while the player has yet to win the first of them.</summary>
    private static SceneObject Presents(IReadOnlyList<LevelWinStreakStep> rewards, int reached)
    {
        // Steps count from 1 and the list from 0, so step 3 reads index 2. Step 0 is raised to 1
        // and previews the first gifts, and a step past the end keeps the last ones. The empty
        // list is caught first, since Clamp throws when its maximum of 0 is below its minimum of
        // 1.
        var presents = rewards.Count == 0 ? [] : rewards[Math.Clamp(reached, 1, rewards.Count) - 1].PreBoosters;
        var width = presents.Count * (PresentSize + BetweenPresents) + 4 * BetweenPresents;
        return Card(reached > 0 ? Gold : Lilac, width, PresentsHeight, Row(BetweenPresents, [.. presents.Select(Present)]).At(0, 0));

        SceneObject Present(PreBoosterKind kind)
        {
            var picture = Icon(GiftPictures.Of(kind), PresentSize);
            picture.IsGrey = reached == 0;
            return picture.SceneObject;
        }
    }

    /// <summary>The last disc falls first, and slowest.</summary>
    private static void Lose(List<SceneObject> discs, Action empty)
    {
        var falls = discs.AsEnumerable().Reverse().SelectMany(static (disc, order) => Fall(disc, order == 0 ? 0.5f : 0.2f));
        ScenarioBase loss = [Pause(0.8f), .. falls, Call(empty)];
        loss.ExecuteSafe();

        static BaseCommand[] Fall(SceneObject disc, float seconds) =>
            [Meanwhile(Turn(disc, -150, seconds)), Meanwhile(Shift(disc, x: 50, y: -70, seconds: seconds)), Fade(disc, 0, seconds)];
    }

    /// <summary>While the streak is locked, its own text says at which level it opens. Only two lengths of streaks are explained.</summary>
    private void OnInfoClick()
    {
        if (_hasInfo)
            UIContainer.Instance?.screenManager?.OpenScreen("LevelWinStreakInfoPopUp");
    }
}
