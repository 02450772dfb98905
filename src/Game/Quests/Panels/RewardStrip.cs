using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Quests;

/// <summary>What a quest brings: small pictures with their amounts. Rewards without room are still paid.</summary>
internal sealed class RewardStrip : Row
{
    private readonly Slot[] _slots;

    /// <param name="most">Rewards that have room beside one another.</param>
    public RewardStrip(int most, float size = 30)
    {
        Gap = 8;
        IsFlat = true;
        _slots = [.. Enumerable.Range(0, most).Select(_ => new Slot(size))];
        foreach (var slot in _slots)
            Add(slot);
    }

    public void Show(LiveQuest quest)
    {
        var rewards = quest.Reward.Where(static reward => IsPrize(reward.ID)).ToArray();
        for (var i = 0; i < _slots.Length; i++)
        {
            _slots[i].Active = i < rewards.Length;
            if (i < rewards.Length)
                _slots[i].Show(rewards[i].ID, rewards[i].Amount);
        }
        Active = rewards.Length > 0;
    }

    /// <summary>What is learned shows in the labs; spins of the wheel are seen when they are collected.</summary>
    private static bool IsPrize(int id) => EntityKinds.Of(id) is not (ItemTypeE.SKILL or ItemTypeE.TECH or ItemTypeE.TOKEN);

    /// <summary>Each is as wide as it needs to be, however little room there is.</summary>
    protected override SKSize MeasureContent(SKSize available)
    {
        var wanted = base.MeasureContent(new SKSize(float.PositiveInfinity, available.Height));
        return new SKSize(MathF.Min(wanted.Width, available.Width), wanted.Height);
    }

    /// <summary>One that would show by half only stays away.</summary>
    protected override void ArrangeContent(SKRect area)
    {
        base.ArrangeContent(area);
        foreach (var slot in _slots)
            slot.Opacity = slot.Bounds.Right <= area.Right + 1 && slot.Bounds.Left >= area.Left - 1 ? 1 : 0;
    }

    private sealed class Slot : Row
    {
        /// <summary>In the smallest window these are twelve pixels.</summary>
        private const float SmallestText = 16;

        private readonly Icon _picture;
        private readonly Label _amount;

        public Slot(float size)
        {
            Gap = 2;
            Add(_picture = new Icon("", size) { Margin = (0, -3) });
            Add(_amount = new Label("", Theme.Heading with { Size = MathF.Max(SmallestText, size * 0.52f) }));
        }

        public void Show(int id, int amount)
        {
            _picture.Key = $"{id}";
            _amount.Text = amount.Grouped();
        }
    }
}
