namespace Crownmere;

/// <remarks>The chains of which the player has something, and what a composition over several steps looks like.</remarks>
public sealed partial class UIEquipMaterial
{
    /// <summary>A chain of which the player has something.</summary>
    /// <param name="minId">The lowest member that he has.</param>
    /// <param name="matIds">The whole chain.</param>
    readonly record struct MatTypeInfo(string minId, List<string> matIds);

    List<MatTypeInfo> m_chains = [];

    /// <summary>Chains by the order of their lowest member; the chosen one is there even when nothing of it is left.</summary>
    static List<MatTypeInfo> GetHaveMatTypeList(string chosen) => [.. Bag.GetLordEqMaterial().Select(static row => row.GetString("id"))
        .Where(static id => !Gear.AncientEqMateialList.Contains(id)).Append(chosen)
        .Select(EquipController.GetItemIds).DistinctBy(static chain => chain[0])
        .Select(static chain => new MatTypeInfo(chain.Find(static id => Bag.GetItemCount64(id) > 0) ?? chain[0], chain))
        .OrderBy(static chain => ZemItemController.GetItemCfg(chain.minId)?.GetInt("sort"))];

    void UpdateChains()
    {
        m_chains = GetHaveMatTypeList(m_itemId);
        xWidget<XList>("allMatList").Fill(m_chains, (cell, chain) =>
        {
            var box = cell.GetComponent<XZemViewBox>()!;
            box.SetItem(chain.minId, 0);
            box.selected?.SetActive(chain.matIds.Contains(m_itemId));
            cell.SetListener(_ => Choose(chain.minId));
        });
    }

    /// <summary>Goes on to a neighbouring chain.</summary>
    void Turn(int step)
    {
        var place = m_chains.FindIndex(chain => chain.matIds.Contains(m_itemId)) + step;
        if (place >= 0 && place < m_chains.Count)
            Choose(m_chains[place].minId);
    }

    /// <summary>Shows step by step what the server did at once: each member of the chain becomes the next.</summary>
    void ShowAutoSyntheticEffect(JsonTree used, JsonTree info)
    {
        var chain = EquipController.GetItemIds(m_itemId);
        var (chosen, target) = (m_itemId, m_nextItemId);
        Step(chain.FindIndex(used.ContainsKey));

        void Step(int place)
        {
            var below = place < 0 ? target : chain[place];
            if (below == target)
            {
                Take(chosen);
                Finish(info);
                return;
            }
            var made = used.GetInt64(below) / ForgeMaterials.Ratio;
            Take(below);
            View.SetViewBox(chain[place + 1], below, ids_count[below], XSynthesisView.Plain);
            ids_count[below] -= made * ForgeMaterials.Ratio;
            ids_count[chain[place + 1]] += made;
            used.AddInt64(chain[place + 1], made);
            UpdateViewList();
            View.FlyToCenter(() => Step(place + 1));
        }
    }
}
