/*
 * Builds the fighting styles of two-legged figures, one for each kind of weapon, and picks the one
 * that fits a figure. Fight and MakeBow make the stance, the raised pose and the hit, and the
 * Style constructor turns these into key tracks that HumanClips.At plays. Styles are built once
 * and shared by all figures, so their poses must be copied before they are changed. Stand, Knees,
 * Fallen and Cheer have to be declared above the styles, because building a style reads them while
 * the static fields are still being set.
 */
using static Crownmere.Engine.Figures.Bone;

namespace Crownmere.Engine.Figures;

partial class HumanClips
{
    /// <summary>How someone fights: the stance, the two poses of the blow, and all that begins and ends in the stance.</summary>
    sealed class Style
    {
        /// <summary>
        /// The tracks start in the stance, and Attack, Cast and Damage return to it at 1. With aims
        /// the wound-up pose is held before a sudden release; strikes only decides how
        /// HumanClips.Sweep moves.
        /// </summary>
        public Style(Pose ready, Pose wind, Pose hit, Pose? cheer = null, bool aims = false, bool strikes = false)
        {
            // Built on the stance, so joints not named here keep the way this style holds its
            // weapon.
            var hurt = ready.With((Hips, -12, 18, 0), (Chest, -20, 20, 8), (Head, -16, -10, -10), (ArmR, 34, 0, 62), (ForeR, 46, 0, 0),
                (ArmL, 30, 0, 58), (ForeL, 60, 0, 0), (LegR, -30, 14, 12), (ShinR, -30, 0, 0)).Shift(0, -0.05f, -0.12f);
            var struck = ready.With((Hips, -10, 10, 0), (Chest, -24, 10, 0), (Head, -20, 0, 0), (ArmR, 60, 0, 70), (ForeR, 40, 0, 0),
                (ArmL, 60, 0, 64), (ForeL, 40, 0, 0)).Shift(0, 0, -0.08f);
            Ready = ready;
            // Both forms hit at 0.5 and hold until 0.66. An aimer is 70 percent drawn at 0.16,
            // fully at 0.4, waits until 0.47 and lets go within 0.03. The others wind up until
            // 0.34 and need 0.16 for the blow.
            Attack = aims
                ? [new(0, ready), new(0.16f, Pose.Mix(ready, wind, 0.7f)), new(0.4f, wind), new(0.47f, wind), new(0.5f, hit),
                    new(0.66f, hit),
                    new(1, ready)]
                : [new(0, ready), new(0.34f, wind), new(0.5f, hit), new(0.66f, hit), new(1, ready)];
            // Serves both as the gathering pose of Cast and as the triumph of Win.
            var raised = cheer ?? Cheer;
            // Without aims the raised weapon comes straight down into the hit and the wound-up
            // pose is left out. An aimer has to draw first, so it lowers its arms sooner, at 0.28
            // instead of 0.4.
            Cast = aims
                ? [new(0, ready), new(0.16f, raised), new(0.28f, raised), new(0.4f, wind), new(0.47f, wind), new(0.5f, hit), new(0.7f, hit),
                    new(1, ready)]
                : [new(0, ready), new(0.2f, raised), new(0.4f, raised), new(0.5f, hit), new(0.7f, hit), new(1, ready)];
            Strikes = strikes;
            // At 0.45 three quarters of the recoil are still there, so the blow comes fast and the
            // recovery slowly.
            Damage = [new(0, ready), new(0.2f, hurt), new(0.45f, Pose.Mix(hurt, ready, 0.25f)), new(1, ready)];
            // The fall passes through the knees, rises 6 percent back towards them at 0.8 and
            // settles at 0.88. With no key at 1, the body stays down.
            Death = [new(0, ready), new(0.18f, struck), new(0.45f, Knees), new(0.72f, Fallen), new(0.8f, Pose.Mix(Fallen, Knees, 0.06f)),
                new(0.88f, Fallen)];
            Win = [new(0, ready), new(0.22f, raised)];
        }

        public Pose Ready { get; }
        public Key[] Attack { get; }
        public Key[] Cast { get; }
        public Key[] Damage { get; }
        public Key[] Death { get; }
        public Key[] Win { get; }

        /// <summary>Fights with what it holds, not with what flies from it.</summary>
        public bool Strikes { get; }
    }

    /// <summary>
    /// The legs and trunk on which the stances are built. A change here moves all styles, and
    /// Knees, Crouch and Cheer as well.
    /// </summary>
    static readonly Pose Stand = Pose.Of((LegL, 14, 12, 9), (ShinL, -18, 0, 0), (FootL, 4, 0, -6), (LegR, -10, 22, 10), (ShinR, -14, 0, 0),
        (FootR, 22, 0, -8), (Hips, 2, -14, 0), (Chest, 4, 6, 0), (Head, -2, 8, 0)).Shift(0, -0.03f, 0);

    static readonly Pose Knees = Stand.With((Root, -24, 0, 0), (Hips, 4, 8, 0), (Chest, 6, 0, 6), (Head, 20, 0, 8), (LegL, 46, 6, 8),
        (ShinL, -84, 0, 0), (LegR, 36, 10, 12), (ShinR, -84, 0, 0), (ArmL, 0, 0, 42), (ForeL, 20, 0, 0), (ArmR, 0, 0, 42),
            (ForeR, 24, 0, 0))
        .Shift(0, -0.24f, -0.12f);

    /// <summary>
    /// Starts from an empty pose instead of Stand, so no bend of the standing legs or hips is left
    /// in the lying body. Root tips it over backwards.
    /// </summary>
    static readonly Pose Fallen = Pose.Of((Root, -88, 0, 0), (Hips, 0, 0, 4), (Chest, 2, 0, 8), (Head, -4, 22, 12), (LegL, 10, 10, 16),
        (ShinL, -20, 0, 0), (LegR, 34, 20, 14), (ShinR, -66, 0, 0), (ArmL, 8, 0, 72), (ForeL, 12, 0, 20), (ArmR, 14, 0, 58),
            (ForeR, 20, 0, 30), (HandR, -70, 0, 0)).Shift(0, 0.17f, 0.55f, Root);

    /// <summary>Before a jump, and in it.</summary>
    static readonly Pose Crouch = Stand.With((Hips, 14, 0, 0), (Chest, 14, 0, 0), (Head, -18, 0, 0), (LegL, 48, 10, 16), (ShinL, -74, 0, 0),
        (LegR, 44, 10, 16), (ShinR, -74, 0, 0), (ArmL, 20, 0, 44), (ForeL, 40, 0, 0), (ArmR, 20, 0, 44), (ForeR, 40, 0, 0))
            .Shift(0, -0.2f, 0),
        Stretched = Pose.Of((Chest, -4, 0, 0), (Head, -10, 0, 0), (ArmL, 168, 0, 10), (ForeL, 8, 0, 0), (ArmR, 168, 0, 10),
            (ForeR, 8, 0, 0), (LegL, -6, 0, 8), (ShinL, -16, 0, 0), (LegR, 12, 0, 8), (ShinR, -34, 0, 0));

    static readonly Pose Cheer = Stand.With((Hips, 0, -8, -4), (Chest, -10, 10, 5), (Head, -10, 0, -4), (ArmR, 168, 0, 14),
        (ForeR, 10, 0, 0), (HandR, -76, 0, 0), (ArmL, -14, 0, 48), (ForeL, 62, -92, 0), (LegL, 8, 14, 12), (LegR, -6, 20, 12));

    /// <summary>
    /// The body winds up to one side and swings through to the other, while the head turns against
    /// it. Hips, chest and head add up to -34 - 30 + 54 = -10 degrees when raised and 22 + 30 - 36
    /// = 16 at the hit, so the face stays on the target.
    /// </summary>
    static readonly Style Blade = Fight(
        Stand.With((ArmR, 2, 0, 32), (ForeR, 62, 8, 0), (HandR, -8, 34, 0), (ArmL, 30, 0, 20), (ForeL, 78, -52, 0)),
        [(Hips, -2, -34, 0), (Chest, -10, -30, 0), (Head, 6, 54, 0), (ArmR, 142, 20, 34), (ForeR, 66, 0, 0), (HandR, 16, 0, 0)],
        [(Hips, 12, 22, 0), (Chest, 22, 30, 0), (Head, -14, -36, 0), (ArmR, 70, -46, 0), (ForeR, 10, 0, 0), (HandR, -42, 0, 0),
            (ArmL, -10, 0, 34), (ForeL, 74, -20, 0), (LegL, 48, 10, 8), (ShinL, -54, 0, 0), (LegR, -34, 14, 10), (ShinR, -14, 0, 0)],
        new(0, -0.11f, 0.2f), 0);

    /// <summary>
    /// Both arms are posed for the swing, and the 1 at the end sets Hold in the raised pose and the
    /// hit.
    /// </summary>
    static readonly Style Heavy = Fight(
        Stand.With((ArmR, 10, 0, 30), (ForeR, 56, 0, 0), (HandR, 4, 34, 0), (ArmL, 24, 0, 22), (ForeL, 66, -30, 0)),
        [(Hips, -6, -30, 0), (Chest, -14, -22, 0), (Head, 8, 40, 0), (ArmR, 165, 0, 22), (ForeR, 55, 0, 0), (HandR, 20, 0, 0),
            (ArmL, 150, 0, 4), (ForeL, 62, -20, 0)],
        [(Hips, 16, 16, 0), (Chest, 30, 18, 0), (Neck, -14, 0, 0), (Head, -24, -10, 0), (ArmR, 62, -24, 6), (ForeR, 12, 0, 0),
            (HandR, -58, 0, 0),
            (ArmL, 58, -20, 4), (ForeL, 18, -10, 0), (LegL, 46, 10, 8), (ShinL, -52, 0, 0), (LegR, -34, 14, 10), (ShinR, -14, 0, 0)],
        new(0, -0.12f, 0.18f), 1);

    /// <summary>
    /// A thrust: the right arm goes from 42 degrees behind the body to 80 in front of it, with the
    /// longest lunge of these styles, 0.24.
    /// </summary>
    static readonly Style Spear = Fight(
        Stand.With((ArmR, 10, 0, 30), (ForeR, 66, 8, 0), (HandR, 16, 12, 0), (ArmL, 32, 0, 16), (ForeL, 72, -38, 0)),
        [(Hips, 0, -36, 0), (Chest, -6, -24, 0), (Head, 2, 52, 0), (ArmR, -42, 0, 24), (ForeR, 96, 0, 0), (HandR, -56, 0, 0)],
        [(Hips, 12, 24, 0), (Chest, 18, 22, 0), (Head, -14, -30, 0), (ArmR, 80, 40, 4), (ForeR, 8, 0, 0), (HandR, -84, 0, 0),
            (ArmL, -24, 0, 36), (ForeL, 40, 0, 0), (LegL, 52, 10, 8), (ShinL, -56, 0, 0), (LegR, -36, 14, 10), (ShinR, -12, 0, 0)],
        new(0, -0.12f, 0.24f), 1);

    /// <summary>
    /// Does not strike, so Sweep makes a mage leap back instead of spinning.
    /// </summary>
    static readonly Style Magic = Fight(
        Stand.With((ArmR, 20, 0, 32), (ForeR, 58, 8, 0), (HandR, 10, 12, 0), (ArmL, 18, 0, 26), (ForeL, 74, -10, 0)),
        [(Hips, -4, -22, 0), (Chest, -14, -14, 0), (Head, 10, 26, 0), (ArmR, 128, 0, 30), (ForeR, 40, 0, 0), (HandR, -34, 0, 0),
            (ArmL, 60, 0, 44), (ForeL, 60, 0, 0)],
        [(Hips, 8, 14, 0), (Chest, 16, 14, 0), (Head, -12, -16, 0), (ArmR, 92, -10, 10), (ForeR, 10, 0, 0), (HandR, -30, 0, 0),
            (ArmL, 84, -6, 14), (ForeL, 14, 0, 0), (LegL, 34, 10, 8), (ShinL, -38, 0, 0), (LegR, -26, 14, 10)],
        new(0, -0.06f, 0.12f), 0, strikes: false);

    /// <summary>Who carries no arms stands at ease, with one hand before the heart.</summary>
    static readonly Style Courtly = Fight(
        Stand.With((ArmR, 4, 0, 16), (ForeR, 16, -12, 0), (HandR, 0, 0, 0), (ArmL, 16, 0, 20), (ForeL, 78, -62, 0), (Hips, 0, -8, -3),
            (Chest, -2, 4, 3)),
        [(Chest, -10, -14, 0), (ArmR, 70, 0, 40), (ForeR, 70, 0, 0)], [(Chest, 8, 14, 0), (ArmR, 80, -20, 10), (ForeR, 10, 0, 0)],
        new(0, -0.03f, 0.06f), 0, strikes: false);

    /// <summary>
    /// MakeBow runs right here, so Stand and Cheer must already be set.
    /// </summary>
    static readonly Style Bow = MakeBow();

    /// <summary>
    /// The first match wins, so the order counts. A mace is Heavy only for a giant and falls
    /// through to Blade for others. An empty right hand is Bow with a bow in the left, Courtly with
    /// an empty left and one of three outfits, and otherwise Blade, as with a shield alone.
    /// </summary>
    static Style StyleOf(FigureRow row) => row.Right switch
    {
        Arm.GreatSword => Heavy,
        Arm.Mace when row.Body == Body.Giant => Heavy,
        Arm.Spear => Spear,
        Arm.Staff or Arm.Orb => Magic,
        Arm.None when row.Left == Arm.Bow => Bow,
        Arm.None when row.Left == Arm.None && row.Outfit is Outfit.Gown or Outfit.Leather or Outfit.Plate => Courtly,
        _ => Blade,
    };

    /// <summary>A style from its stance and the joints that differ when the weapon is raised and when it hits.</summary>
    static Style Fight(Pose ready, ReadOnlySpan<(Bone, float, float, float)> raised, ReadOnlySpan<(Bone, float, float, float)> blow,
        Vector3 lunge, float bothHands, bool strikes = true)
    {
        // Joints missing from the lists stay as in the stance. Only the hit gets the lunge, so the
        // step forward happens during the blow. Hold is set on these two new poses, and the stance
        // keeps its own.
        Pose wind = ready.With(raised), hit = ready.With(blow).Shift(lunge.X, lunge.Y, lunge.Z);
        wind.Hold = hit.Hold = bothHands;
        return new(ready, wind, hit, strikes: strikes);
    }

    /// <summary>The right hand draws the string; the hit pose lets it go.</summary>
    static Style MakeBow()
    {
        var ready = Stand.With((ArmL, 34, 0, 18), (ForeL, 42, -14, 0), (HandL, 8, 0, 0), (ArmR, 4, 0, 16), (ForeR, 58, -22, 0));
        // Drawing names no joint of the right arm. It moves Cord by 0.4 and sets Hold, whereas the
        // hit starts again from the stance, without either, and gives that arm angles of its own.
        var wind = ready.With((Hips, 0, -42, 0), (Chest, -4, -26, 0), (Head, 0, 62, 0), (ArmL, 88, 48, 0), (ForeL, 4, 0, 0),
            (HandL, 0, 0, 0))
            .Shift(0, 0.4f, 0, Cord);
        wind.Hold = 1;
        var hit = ready.With((Hips, -2, -42, 0), (Chest, -6, -30, 0), (Head, 0, 66, 0), (ArmL, 90, 50, 0), (ForeL, 2, 0, 0),
            (HandL, 16, 0, 0), (ArmR, 70, 70, 10), (ForeR, 70, 0, 0));
        // The left hand carries the bow, so it is the left arm that goes up here, in place of the
        // right one in Cheer.
        var cheer = Cheer.With((ArmL, 164, 0, 16), (ForeL, 8, 0, 0), (HandL, -76, 0, 0), (ArmR, -14, 0, 48), (ForeR, 62, -92, 0));
        // The last argument is aims. Strikes stays false, so archers leap back in a Sweep.
        return new(ready, wind, hit, cheer, true);
    }
}
