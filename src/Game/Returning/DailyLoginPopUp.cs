/*
 * Shows the login week and leads the player through opening today's card and leaving. Activate
 * resets the state, fills the cards from the arguments and starts a short timer. Timer, background
 * and button all end in OnFingerDown, whose tap count decides the step: the first opens the card,
 * the second runs Leave. The gifts were granted by DailyLoginGameAction before the popup opened,
 * so nothing here changes what the player owns.
 */
using Core.GameLoop;
using Data.DataBaseNS;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Localization;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Returning;

/// <summary>A card for each day of the week. Today's opens by itself or with a tap, and the next tap leaves.</summary>
public sealed class DailyLoginPopUp : PopUp
{
    public const string ScreenName = "DailyLoginPopUp";

    private const float OpensByItself = 0.7f;

    /// <summary>
    /// Index 0 holds day 1, so a day is found at day - 1.
    /// </summary>
    private readonly DailyLoginCardController[] dailyLoginCardControllers =
        [.. Enumerable.Range(1, DailyLoginGameAction.DaysOfTheWeek).Select(static day => new DailyLoginCardController(day))];
    private readonly LocalizedText _words = Label("", LargeInk, 880, lines: 2);
    /// <summary>
    /// Stays null if the week has no gifts for the current day. The first tap then opens nothing,
    /// and the second still closes the popup.
    /// </summary>
    private DailyLoginCardController? rewardedCard;
    /// <summary>
    /// Counts the timer's opening as a tap, too. Leave starts at exactly 2, so further taps while
    /// it runs don't start it again.
    /// </summary>
    private int currentTap;

    [Template(ScreenName)]
    public DailyLoginPopUp()
    {
        // Seven cards make rows of 3, 3 and 1. The last day's card fills its row alone: its width
        // of 858 equals three cards of 270 with two gaps of 24.
        var rows = dailyLoginCardControllers.Select(static card => card.Whole).Chunk(3).Select(static row => Row(24, row));
        Screen(
            Pressable(BackGroundImage = Shade(), "anywhere", OnFingerDown),
            PopUpContainer = Popup(ForFree, "Gift week", 1890, close: null,
                Meadow(380, Waving("chick", 208, -140), Carrying("bunny", "gift", 208, 140)),
                _words.Top(410),
                Column(24, [.. rows]).Top(590),
                Button("Claim", OnFingerDown).Bottom(64)))
            .With(this);
    }

    [Sample("loginWeek")]
    public static SceneObject Sample() => On(day: 4);

    [Sample("loginWeekEnd")]
    public static SceneObject LastDay() => On(day: DailyLoginGameAction.DaysOfTheWeek);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // Reset here and not in the constructor, so that a popup activated again starts with a
        // closed card.
        currentTap = 0;
        rewardedCard = null;
        if (screenArguments is not DailyLoginScreenArguments week)
            return;
        var words = week.currentDay < DailyLoginGameAction.DaysOfTheWeek
            ? "Come back every day! After a missed day it starts again with day 1."
            : "Seven days in a row! The treasure is yours.";
        _words.SetLocalization(words, words);
        // Days outside the week are skipped: day 8 would be index 7, for which there is no card
        // and ElementAtOrDefault gives null.
        foreach (var (day, gifts) in week.Gifts)
            if (dailyLoginCardControllers.ElementAtOrDefault(day - 1) is { } card)
            {
                card.Initialize(gifts, isOpen: day < week.currentDay, isToday: day == week.currentDay);
                rewardedCard = day == week.currentDay ? card : rewardedCard;
            }
        // Not awaited, so Activate returns while the timer runs. It comes last, when today's card
        // is known.
        OpenByItself().Forget();
    }

    public void OnFingerDown()
    {
        currentTap++;
        if (currentTap == 1)
            rewardedCard?.OpenAnimation();
        else if (currentTap == 2)
            Leave().Forget();
    }

    /// <summary>
    /// Takes the gifts from the local configuration, so a sample needs no saved progress. Its
    /// arguments are made here, without DailyLoginGameAction, and nothing is granted.
    /// </summary>
    private static SceneObject On(int day) => SampleOpening.Open(new DailyLoginPopUp(), new DailyLoginScreenArguments(
        day, LocalConfigAsset.Sections["DailyLoginRewardDataModelConfig"].ToObject<DailyLoginRewardDataModelConfig>()!.giftDataDictionary));

    private async Task OpenByItself()
    {
        await Wait.RealSeconds(OpensByItself, Token);
        // A player who taps within the 0.7 seconds has opened the card already. Without this check
        // the timer would count as the second tap and close the popup.
        if (currentTap == 0)
            OnFingerDown();
    }

    private async Task Leave()
    {
        // The tick is finished before the gifts set out, so the two animations don't overlap.
        if (rewardedCard != null)
            await rewardedCard.TickOff();
        // The flight starts from the gift views, so it has to begin while the popup is still open.
        // The complete action is read now as well, and doesn't depend on what closing does to the
        // arguments.
        var (arrived, complete) = (rewardedCard?.StartCollectibleAnimation() ?? Task.CompletedTask, _screenArguments?.onCompleteAction);
        Close();
        // The popup is already closed while the gifts fly; whoever waits for the complete action
        // goes on after they have arrived.
        await arrived;
        complete?.Invoke();
    }
}
