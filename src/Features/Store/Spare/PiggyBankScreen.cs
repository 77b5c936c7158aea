/*
 * Plays a short scene in which coins from a level drop into the piggy bank, then closes itself.
 * The constructor lays out the pieces and builds the scenario once; Activate reads the bank's data
 * and calls Show, which sets the texts and fill levels and starts it. The last step calls
 * OnPiggyBankAnimationComplete, which closes the screen and runs the caller's action. Nothing here
 * changes the number of coins.
 */
using Data.DataBaseNS;
using Nelvora.Core.Views;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;
using Screen = Nelvora.Game.Screens.Screen;

namespace Nelvora.Features.Store.PiggyBank;

/// <param name="reward">The coins that the level has brought.</param>
public sealed class PiggyBankScreenArguments(int reward, Action? onCompleteAction) : ScreenArguments(onCompleteAction)
{
    public int Reward => reward;
}

/// <summary>The pig comes in, its coins drop, and it leaves again.</summary>
public sealed class PiggyBankScreen : Screen
{
    public const string ScreenName = "PiggyBankScreen";

    /// <summary>
    /// The number of coins seen falling, whatever the size of the reward.
    /// </summary>
    private const int CoinsInSight = 3;
    /// <summary>
    /// Both are added up in a single pause of 0.95 seconds.
    /// </summary>
    private const float SecondsToLook = 0.6f, SecondsBeforeLeaving = 0.35f;

    private readonly PiggyBankAnimationView _pig = new(800);
    private readonly LocalizedText vaultText = Hugging(Label("", Title, 0), 400);
    private readonly TmpPopInEffect winScreenCongratsLetters = TmpPopInEffect.OnRibbon(FeastTitleHeight);
    private readonly ScenarioBase _show;
    /// <summary>
    /// The fill level after the reward. The scenario is built before it is known, so its step reads
    /// this field when it plays.
    /// </summary>
    private float _ratio;

    [Template(ScreenName)]
    public PiggyBankScreen()
    {
        SceneObject pig, reward, light;
        var word = FeastTitle("");
        word.SceneObject.Add(winScreenCongratsLetters);
        Screen(Shade(), light = Glow(1300).SceneObject.At(0, 40), word, pig = Group(800, 745, _pig.At(0, 0)).At(0, 40),
            reward = Row(20, Icon("coin", 130), vaultText).At(0, -490)).With(this);
        // The order carries the story: the reward is hidden until the pig is in, the coins drop
        // before the level rises, and closing comes last, after everything has faded.
        _show =
        [
            Hide(reward), Call(() => winScreenCongratsLetters.StartWithString(LocalizationUtil.GetTranslation("BANK", fixForRTL: false))),
            Meanwhile(Pop(word.Whole)), Meanwhile(Fade(light, 1, 0.5f)), Pop(pig, 0.5f), Pop(reward),
            Call(() => _pig.DropCoins(CoinsInSight)), Call(() => _pig.Fill(_ratio)),
            Pulse(pig, 1.08f, 0.4f), Pause(SecondsToLook + SecondsBeforeLeaving),
            Meanwhile(Fade(pig, 0, 0.3f)), Meanwhile(Fade(word.Whole, 0, 0.3f)), Meanwhile(Fade(reward, 0, 0.3f)), Meanwhile(Fade(light, 0, 0.3f)),
            Call(async () => await PartMotion.Of(pig).Scale(0.6f, 0.3f).Ease(Ease.InBack)), Call(OnPiggyBankAnimationComplete),
        ];
    }

    [Sample("piggy bank fills")]
    public static SceneObject TenMore()
    {
        var screen = new PiggyBankScreen();
        // The bank starts at 220 of 400, a ratio of 0.55, and rises to 230 of 400, or 0.575.
        screen.Show(10, 230, 400);
        return Screen(DaySky(), screen.SceneObject);
    }

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // Without matching arguments the reward counts as 0, so the text is "+0" and the level
        // stays where it is.
        Show((screenArguments as PiggyBankScreenArguments)?.Reward ?? 0, PiggyBankData.Coins, PiggyBankData.GetGreatPrice());
    }

    public void OnPiggyBankAnimationComplete()
    {
        // Closes first, so that the caller's action runs after this screen has been told to go.
        Close();
        _screenArguments?.onCompleteAction?.Invoke();
    }

    /// <param name="reward">The coins that are already in the bank, but whose fall the player hasn't seen.</param>
    /// <param name="coins">The coins including the reward.</param>
    /// <param name="full">The capacity of the bank.</param>
    private void Show(int reward, int coins, int full)
    {
        // Removes the letters of an earlier showing, as the scenario writes them anew.
        winScreenCongratsLetters.Clear();
        vaultText.SetNonLocalizedText($"+{reward}");
        // The cast prevents integer division, which would give 0 for any bank that isn't full. A
        // capacity of 0 gives an empty bank instead of a division by zero.
        _ratio = full > 0 ? (float)coins / full : 0;
        // Shows the level before the reward, which is already part of the coins and so is
        // subtracted. It must be set before the scenario starts.
        _pig.Fill(full > 0 ? (float)(coins - reward) / full : 0);
        _show.ExecuteSafe();
    }
}
