/*
 * Checks small scripts that drive visual effects by frames: the stages of EffectScript, fading
 * colours, a beam between two parts of a model, and parts that appear, fly and vanish. The tests
 * build the objects by hand, let seconds pass with RunSeconds and look at what exists and where it
 * is.
 */
namespace Crownmere.Tests;

public sealed class EffectScriptTests : CoreTest
{
    [Fact]
    public void The_stages_of_an_effect_follow_each_other()
    {
        var stages = new List<string>();
        Template Stage(string name) => Template.From(name, 0, 0, parent =>
        {
            // Noted when the object is built, so the list shows the order of the stages and would
            // show one made twice.
            stages.Add(name);
            return new(name, parent);
        });
        var effect = new GameObject().AddComponent<EffectScript>();
        (effect.m_HitEffect, effect.m_Projectile, effect.m_DmgEffect) = (Stage("hit"), Stage("arrow"), Stage("wound"));
        (effect.m_fHitDealy, effect.m_fProjectileDealy, effect.m_fProjectileSpeed, effect.m_fDMGDealy) = (0.5f, 9, 0.5f, 0.5f);
        effect.m_EffectState = EffectScript.EFFECTSTATE.HIT;

        RunSeconds(1);
        // The hit was due after 0.5 seconds. Without a target nothing follows it, however long one
        // waits.
        Assert.Equal(["hit"], stages);
        effect.SetTarget(new("target") { Position = new(0, 0, 10) });
        RunSeconds(0.5f);
        // The arrow comes soon after the target is set, long before its delay of 9 seconds could
        // have passed.
        Assert.Equal(["hit", "arrow"], stages);
        Assert.InRange(World.Find("/arrow")!.Position.Z, 5, 9);
        RunSeconds(0.4f);
        Assert.Equal(new Vector3(0, 0, 10), World.Find("/wound")!.Position);
        RunSeconds(1);

        Assert.Equal(["hit", "arrow", "wound"], stages);
        Assert.Null(World.Find("/wound"));
    }

    [Fact]
    public void Colours_fade_and_lightning_follows_the_hands()
    {
        var spark = new GameObject("spark");
        var picture = spark.AddComponent<FxPicture>();
        var fade = spark.AddComponent<UvAnims>();
        fade.SetColor_a = new(9, 9, 9, 200);
        fade.SetColor_b = default;
        fade.ColoSpeed = 1;
        fade.AutoDelete_b = true;
        var model = new GameObject("model");
        foreach (var part in (string[])["WuQi", "AP_BCP_1", "AP_BCP_2"])
            new GameObject(part, model).Position = new(part.Length, 0, 0);
        var line = new GameObject("xieshen_body_shandian_right", model).AddComponent<FxPicture>();
        line.Recipe = Crownmere.Engine.Figures.Recipe.Beam;
        model.AddComponent<XieShenBodyLightFx>();

        RunSeconds(0.3f);
        // Alpha is on its way from 200 to 0; once it is through, AutoDelete_b removes the object.
        Assert.InRange(picture.Color.Alpha, 1, 199);
        Assert.Equal((8f, 4f), (line.Ends!.Value.From.X, line.Ends.Value.To.X));
        RunSeconds(2);
        Assert.True(spark.Destroyed);
    }

    [Fact]
    public void Parts_come_fly_and_go_at_their_times()
    {
        // The spark begins as a child of the bolt. Detaching leaves it without a parent, so it
        // goes at its own time of 2 seconds.
        GameObject late = new("late"), bolt = new("bolt"), spark = new("spark", bolt);
        late.AddComponent<Delay>();
        bolt.AddComponent<Fly>();
        (spark.AddComponent<Delete>().detach, spark.GetComponent<Delete>()!.totaltime) = (true, 2);
        RunSeconds(0.9f);
        Assert.Equal((false, 0f), (late.Active, bolt.Position.Z));
        Assert.Null(spark.Parent);
        RunSeconds(1.1f);
        Assert.True(late.Active);
        // The bolt waits one second and then flies 10 a second: 10 after two seconds, and 20 at
        // its end, where it is switched off but not destroyed.
        Assert.Equal(10, bolt.Position.Z, 0.5f);
        RunSeconds(1.2f);

        Assert.Equal((true, false), (spark.Destroyed, bolt.Active));
        Assert.Equal(20, bolt.Position.Z, 0.5f);
    }
}
