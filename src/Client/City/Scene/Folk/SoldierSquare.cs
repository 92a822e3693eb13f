namespace Crownmere;

/// <summary>A square of soldiers on the parade ground: up to nine figures of one kind.</summary>
public sealed class SoldierSquare : Component
{
    public void Set(ZemCityController.SoldierSquareData? square)
    {
        gameObject.SetActive(square is not null);
        if (square is not var (type, number))
            return;
        for (var i = 0; i < gameObject.Children.Count; i++)
        {
            var soldier = gameObject.Children[i];
            soldier.SetActive(i < number);
            soldier.GetComponent<Sprite>()!.SpriteName = $"soldier_square_type_{(int)type}";
        }
    }
}
