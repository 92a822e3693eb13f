namespace Crownmere;

/// <summary>A square of soldiers on the parade ground: up to nine figures of one kind.</summary>
public sealed class SoldierSquare : Component
{
    public void Set(ZemCityController.SoldierSquareData square)
    {
        var (type, number) = square;
        gameObject.SetActive(number > 0);
        if (number == 0)
            return;
        for (var i = 0; i < gameObject.Children.Count; i++)
        {
            var soldier = gameObject.Children[i];
            soldier.SetActive(i < number);
            soldier.GetComponent<Sprite>()!.SpriteName = $"soldier_square_type_{(int)type}";
        }
    }
}
