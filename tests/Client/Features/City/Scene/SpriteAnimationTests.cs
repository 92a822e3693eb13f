namespace Crownmere.Tests;

public sealed class SpriteAnimationTests : ScreenTest
{
    [Fact]
    public void Pictures_play_once_with_news_on_the_way_or_over_and_over()
    {
        var sprite = new GameObject("light", Screens.gameObject).AddComponent<Sprite>();
        var animation = sprite.gameObject.AddComponent<BuildingSpriteAnimation>();
        var news = new List<string>();
        animation.InsertCallBack(3, _ => news.Add(sprite.SpriteName));
        animation.StartAnim("B12_effect_", 1, 6, loop: false, fitSize: true, _ => news.Add("end"), 0.1f);
        Step(0.65f);
        Assert.Equal(["B12_effect_3", "end"], news);

        animation.StartAnim("B12_effect_", 2, 3, loop: true, fitSize: true, inter: 0.1f);
        var seen = new HashSet<string>();
        for (var i = 0; i < 30; i++)
        {
            Step();
            seen.Add(sprite.SpriteName);
        }
        Assert.Equal(["B12_effect_2", "B12_effect_3", "B12_effect_4"], seen.Order());
        Assert.True(sprite.gameObject.ActiveSelf);
    }
}
