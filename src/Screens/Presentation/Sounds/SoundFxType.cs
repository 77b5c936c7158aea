/*
 * Identifies the effects for callers and scripts; SoundManager builds one unit of players for each
 * member.
 */
namespace Nelvora.Game.Presentation.Sounds;

/// <summary>The named effects. The numbers are stored in scripts.</summary>
public enum SoundFxType
{
    /// <summary>
    /// Only this number is written out and the rest count on from it, so TileClick is 103 and Win
    /// 109. A member inserted in between would shift the later ones, and stored numbers would then
    /// mean other effects.
    /// </summary>
    ButtonDown = 100, CurtainOpening, CurtainClosing, TileClick, LuckyTile, GiftSound, ShineButtonGift, ShineButtonPlay, Fail, Win,
    LevelOpening, Merge, photoCapture, CoinArrived, CoinAppear, LotusArrived, LotusAppear, ShuffleSound, PiggyCoinEnter, PiggyCoinEnterFailed,
    MagnetSoundStart, MagnetSoundEnd, TimeBaseBonusMilestoneReached, TimeBaseBonusProgressbarEndSound, IceWiggle, TutorialSlideAppear,
    BoxDamageChains, BoxDamageCrate, BoxWiggleChains, BoxWiggleCreate, BoxRemoval, HiddenRotate, IceDamage, IceRemoval, PlaneActivation,
    PlaneExplode, ExtraSlotPlacement, ExtraSlotActivation, PlanePlacement, SpringPlacement, SpringActivation, SuperChameleonFireStart,
    SuperChameleonFireHit, SuperBoosterChargerIncrease, NewNelvoPassMissionCompleted, NewNelvoPassMissionProgress,
    /// <summary>
    /// The last number is 147, so a member added after it gets 148 and changes no other.
    /// </summary>
    NewNelvoPassClaimButtonAppear, NewNelvoPassUnlock,
}
