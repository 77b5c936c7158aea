/*
 * Holds the clips of the named effects and translates a SoundFxType into one of them. Each field
 * asks the clip delegate for its own name while the object is being built, so that name is the key
 * of a score, and renaming the field changes what is looked up. SoundManager.Initialize later
 * calls ClipOf and VariantsOf for each effect's unit, which deals the results out to its players.
 * ClipOf lists the pairs one by one, and an effect without a case there yields null.
 */
using Nelvora.Engine.Audio;

namespace Nelvora.Game.Presentation.Sounds;

/// <summary>One clip for each named effect, from the scores in content/sounds/effects.json.</summary>
public sealed class GameSoundsContainer(Func<string, SoundClip> clip)
{
    /// <summary>
    /// SoundManager plays this one by itself for each click that Button.AnyClicked reports, so a
    /// button that also asks for ButtonDown would start it twice.
    /// </summary>
    public readonly SoundClip buttonDown = clip(nameof(buttonDown));
    public readonly SoundClip curtainOpening = clip(nameof(curtainOpening));
    public readonly SoundClip curtainClosing = clip(nameof(curtainClosing));
    /// <summary>
    /// The effect's own clip goes before its variants in the list that SoundFxUnit deals out, so
    /// with three players this one is on player 0. The unit's counter starts at 1, so the clicks
    /// are heard in the order tileClickRounder, tileClickWoodier, tileClick, and then from the
    /// first again.
    /// </summary>
    public readonly SoundClip tileClick = clip(nameof(tileClick));
    /// <summary>
    /// This clip and the next have no member in SoundFxType, so ClipOf doesn't return them.
    /// VariantsOf offers them for TileClick, and their order there decides which player gets which.
    /// </summary>
    public readonly SoundClip tileClickRounder = clip(nameof(tileClickRounder));
    public readonly SoundClip tileClickWoodier = clip(nameof(tileClickWoodier));
    public readonly SoundClip luckyTile = clip(nameof(luckyTile));
    public readonly SoundClip giftSound = clip(nameof(giftSound));
    public readonly SoundClip shineButtonGift = clip(nameof(shineButtonGift));
    public readonly SoundClip shineButtonPlay = clip(nameof(shineButtonPlay));
    public readonly SoundClip fail = clip(nameof(fail));
    public readonly SoundClip win = clip(nameof(win));
    public readonly SoundClip levelOpening = clip(nameof(levelOpening));
    public readonly SoundClip merge = clip(nameof(merge));
    /// <summary>
    /// The enum member is written with a small first letter too, unlike its neighbours, so a search
    /// for the usual capitalised form misses it.
    /// </summary>
    public readonly SoundClip photoCapture = clip(nameof(photoCapture));
    public readonly SoundClip coinArrived = clip(nameof(coinArrived));
    public readonly SoundClip coinAppear = clip(nameof(coinAppear));
    public readonly SoundClip lotusArrived = clip(nameof(lotusArrived));
    public readonly SoundClip lotusAppear = clip(nameof(lotusAppear));
    public readonly SoundClip shuffleSound = clip(nameof(shuffleSound));
    public readonly SoundClip piggyCoinEnter = clip(nameof(piggyCoinEnter));
    public readonly SoundClip piggyCoinEnterFailed = clip(nameof(piggyCoinEnterFailed));
    public readonly SoundClip magnetSoundStart = clip(nameof(magnetSoundStart));
    public readonly SoundClip magnetSoundEnd = clip(nameof(magnetSoundEnd));
    /// <summary>
    /// When this effect is requested, SoundManager first makes the TileClick unit step back: its
    /// players drop to a volume of at most 0.63, and clicks that start within the next 0.4 seconds
    /// are softened by the same factor.
    /// </summary>
    public readonly SoundClip timeBaseBonusMilestoneReached = clip(nameof(timeBaseBonusMilestoneReached));
    public readonly SoundClip timeBaseBonusProgressbarEndSound = clip(nameof(timeBaseBonusProgressbarEndSound));
    /// <summary>
    /// Chosen by SoundFxType.IceWiggle. The key of the score is the longer name of the field, so
    /// the two can't be derived from each other.
    /// </summary>
    public readonly SoundClip iceBlockerWiggle = clip(nameof(iceBlockerWiggle));
    /// <summary>
    /// Chosen by SoundFxType.TutorialSlideAppear, which lacks the first word of this name.
    /// </summary>
    public readonly SoundClip blockerTutorialSlideAppear = clip(nameof(blockerTutorialSlideAppear));
    public readonly SoundClip boxDamageChains = clip(nameof(boxDamageChains));
    public readonly SoundClip boxDamageCrate = clip(nameof(boxDamageCrate));
    public readonly SoundClip boxWiggleChains = clip(nameof(boxWiggleChains));
    /// <summary>
    /// Chosen by SoundFxType.BoxWiggleCreate. The spelling differs in the last word, and only the
    /// one used here reaches the score lookup.
    /// </summary>
    public readonly SoundClip boxWiggleCrate = clip(nameof(boxWiggleCrate));
    public readonly SoundClip boxRemoval = clip(nameof(boxRemoval));
    public readonly SoundClip hiddenRotate = clip(nameof(hiddenRotate));
    /// <summary>
    /// Chosen by SoundFxType.IceDamage, so both the middle word and the ending differ from the
    /// field's name.
    /// </summary>
    public readonly SoundClip iceBlockerDamaged = clip(nameof(iceBlockerDamaged));
    /// <summary>
    /// Chosen by SoundFxType.IceRemoval.
    /// </summary>
    public readonly SoundClip iceBlockerRemoval = clip(nameof(iceBlockerRemoval));
    public readonly SoundClip planeActivation = clip(nameof(planeActivation));
    public readonly SoundClip planeExplode = clip(nameof(planeExplode));
    public readonly SoundClip extraSlotPlacement = clip(nameof(extraSlotPlacement));
    public readonly SoundClip extraSlotActivation = clip(nameof(extraSlotActivation));
    public readonly SoundClip planePlacement = clip(nameof(planePlacement));
    public readonly SoundClip springPlacement = clip(nameof(springPlacement));
    public readonly SoundClip springActivation = clip(nameof(springActivation));
    public readonly SoundClip superChameleonFireStart = clip(nameof(superChameleonFireStart));
    public readonly SoundClip superChameleonFireHit = clip(nameof(superChameleonFireHit));
    public readonly SoundClip superBoosterChargerIncrease = clip(nameof(superBoosterChargerIncrease));
    public readonly SoundClip newNelvoPassMissionCompleted = clip(nameof(newNelvoPassMissionCompleted));
    public readonly SoundClip newNelvoPassMissionProgress = clip(nameof(newNelvoPassMissionProgress));
    public readonly SoundClip newNelvoPassClaimButtonAppear = clip(nameof(newNelvoPassClaimButtonAppear));
    /// <summary>
    /// A further effect needs a field here, a member at the end of SoundFxType and a case in
    /// ClipOf. If the case is left out, the code still compiles, but the unit's players are
    /// prepared with null instead of a clip.
    /// </summary>
    public readonly SoundClip newNelvoPassUnlock = clip(nameof(newNelvoPassUnlock));

    /// <summary>Clips that alternate with an effect's own one, so that the most frequent sound doesn't become tiring.</summary>
    public IReadOnlyList<SoundClip> VariantsOf(SoundFxType type) => type == SoundFxType.TileClick ? [tileClickRounder, tileClickWoodier] : [];

    /// <summary>Null for a number that isn't a named effect.</summary>
    public SoundClip? ClipOf(SoundFxType type) => type switch
    {
        SoundFxType.ButtonDown => buttonDown,
        SoundFxType.CurtainOpening => curtainOpening,
        SoundFxType.CurtainClosing => curtainClosing,
        SoundFxType.TileClick => tileClick,
        SoundFxType.LuckyTile => luckyTile,
        SoundFxType.GiftSound => giftSound,
        SoundFxType.ShineButtonGift => shineButtonGift,
        SoundFxType.ShineButtonPlay => shineButtonPlay,
        SoundFxType.Fail => fail,
        SoundFxType.Win => win,
        SoundFxType.LevelOpening => levelOpening,
        SoundFxType.Merge => merge,
        SoundFxType.photoCapture => photoCapture,
        SoundFxType.CoinArrived => coinArrived,
        SoundFxType.CoinAppear => coinAppear,
        SoundFxType.LotusArrived => lotusArrived,
        SoundFxType.LotusAppear => lotusAppear,
        SoundFxType.ShuffleSound => shuffleSound,
        SoundFxType.PiggyCoinEnter => piggyCoinEnter,
        SoundFxType.PiggyCoinEnterFailed => piggyCoinEnterFailed,
        SoundFxType.MagnetSoundStart => magnetSoundStart,
        SoundFxType.MagnetSoundEnd => magnetSoundEnd,
        SoundFxType.TimeBaseBonusMilestoneReached => timeBaseBonusMilestoneReached,
        SoundFxType.TimeBaseBonusProgressbarEndSound => timeBaseBonusProgressbarEndSound,
        SoundFxType.IceWiggle => iceBlockerWiggle,
        SoundFxType.TutorialSlideAppear => blockerTutorialSlideAppear,
        SoundFxType.BoxDamageChains => boxDamageChains,
        SoundFxType.BoxDamageCrate => boxDamageCrate,
        SoundFxType.BoxWiggleChains => boxWiggleChains,
        SoundFxType.BoxWiggleCreate => boxWiggleCrate,
        SoundFxType.BoxRemoval => boxRemoval,
        SoundFxType.HiddenRotate => hiddenRotate,
        SoundFxType.IceDamage => iceBlockerDamaged,
        SoundFxType.IceRemoval => iceBlockerRemoval,
        SoundFxType.PlaneActivation => planeActivation,
        SoundFxType.PlaneExplode => planeExplode,
        SoundFxType.ExtraSlotPlacement => extraSlotPlacement,
        SoundFxType.ExtraSlotActivation => extraSlotActivation,
        SoundFxType.PlanePlacement => planePlacement,
        SoundFxType.SpringPlacement => springPlacement,
        SoundFxType.SpringActivation => springActivation,
        SoundFxType.SuperChameleonFireStart => superChameleonFireStart,
        SoundFxType.SuperChameleonFireHit => superChameleonFireHit,
        SoundFxType.SuperBoosterChargerIncrease => superBoosterChargerIncrease,
        SoundFxType.NewNelvoPassMissionCompleted => newNelvoPassMissionCompleted,
        SoundFxType.NewNelvoPassMissionProgress => newNelvoPassMissionProgress,
        SoundFxType.NewNelvoPassClaimButtonAppear => newNelvoPassClaimButtonAppear,
        SoundFxType.NewNelvoPassUnlock => newNelvoPassUnlock,
        _ => null,
    };
}
