/*
 * Turns a figure's row into body measures and sets the joints from them. Of picks the measures by
 * body, Neck and HeadAt follow from them, and PlaceJoints reads them all, so a changed measure
 * moves the joints that depend on it.
 */
namespace Crownmere.Engine.Figures;

/// <summary>The measures of everything on two legs, in units, before <see cref="FigureRow.Height"/> scales the figure.</summary>
readonly record struct Proportions(float Hip, float Shoulder, float Wide, float Deep, float Thick, float Head)
{
    /// <summary>
    /// Judged by Thick and not by row.Body: a giant's 1.55 * Bulk passes 1.4 from a Bulk of about
    /// 0.91, and any other body passes it above 1.4.
    /// </summary>
    public bool Giant => Thick > 1.4f;

    public float Neck => Shoulder + (Giant ? -0.02f : 0.06f);

    public Vector3 HeadAt => new(0, Neck + 0.255f * Head, Giant ? 0.17f : 0.02f);

    public Vector3 HeadSize => new Vector3(0.235f, 0.245f, 0.235f) * Head;

    /// <summary>
    /// On other bodies only part of Wide and Deep grows with Bulk: at Bulk 2, Wide is 0.205 * 1.55
    /// = 0.318, not double.
    /// </summary>
    public static Proportions Of(FigureRow row) => row.Body == Body.Giant
        ? new(0.50f, 1.24f, 0.37f * row.Bulk, 0.27f * row.Bulk, 1.55f * row.Bulk, 0.74f * row.HeadSize)
        : new(0.66f, 1.11f, 0.205f * (0.45f + 0.55f * row.Bulk), 0.135f * (0.6f + 0.4f * row.Bulk), row.Bulk, 0.94f * row.HeadSize);

    public void PlaceJoints(Skeleton joints)
    {
        // Arms grow more slowly than thickness: Thick 1.55 gives a reach of about 1.2.
        float arm = Wide + 0.03f * Thick, reach = MathF.Pow(Thick, 0.42f), high = Shoulder - (Giant ? 0.08f : 0);
        joints[Bone.Hips] = new(0, Hip + 0.06f, 0);
        joints[Bone.Chest] = new(0, Hip + (Shoulder - Hip) * 0.4f, 0);
        joints[Bone.Neck] = new(0, Neck, HeadAt.Z * 0.5f);
        joints[Bone.Head] = new(0, Neck + 0.03f, HeadAt.Z - 0.02f);
        joints[Bone.Jaw] = new(0, Neck + 0.08f, HeadAt.Z);
        joints[Bone.ArmL] = new(arm, high, 0);
        joints[Bone.ForeL] = new(arm + 0.07f, high - 0.22f * reach, 0);
        joints[Bone.HandL] = new(arm + 0.12f, high - 0.43f * reach, 0.01f);
        // Reads the hand's joint, so it must come after it.
        joints[Bone.Cord] = joints[Bone.HandL] + new Vector3(0, 0.125f, 0);
        joints[Bone.LegL] = new(Wide * 0.52f, Hip, 0);
        joints[Bone.ShinL] = new(Wide * 0.58f, Hip * 0.56f, 0.01f);
        joints[Bone.FootL] = new(Wide * 0.62f, 0.11f, 0);
        joints[Bone.CapeA] = new(0, Shoulder + 0.02f, -Deep);
        joints[Bone.CapeB] = new(0, Shoulder - 0.28f, -Deep - 0.07f);
        joints[Bone.CapeC] = new(0, Shoulder - 0.58f, -Deep - 0.13f);
        joints[Bone.WingL] = new(0.09f, Shoulder - 0.02f, -Deep - 0.02f);
        joints[Bone.TipL] = new(0.52f, Shoulder + 0.30f, -Deep - 0.11f);
    }
}
