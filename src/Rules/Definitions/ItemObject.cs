using System.Text.Json;
using System.Text.Json.Serialization;
using Velmor.Rules.Entities;

namespace Velmor.Rules.Definitions;

/// <summary>An item with its prices and times. Units and spells carry their own record inside.</summary>
public sealed class ItemObject
{
    public int id { get; set; }
    public string name { get; set; } = "";

    /// <summary>An <see cref="ItemTypeE"/> value: 4 marks a unit, 10 a spell.</summary>
    public int type_id { get; set; }
    public int price { get; set; }
    public int price_r { get; set; }
    public int build_time { get; set; }

    /// <summary>A <see cref="Unit_Conf"/>, a <see cref="Spell_Conf"/>, or nothing of interest.</summary>
    [NotAuthored] public JsonElement? meta { get; set; }

    [JsonIgnore] public int Id { get => id; set => id = value; }
    [JsonIgnore] public string Name { get => name; set => name = value; }
    [JsonIgnore] public int ItemType { get => type_id; set => type_id = value; }
    [JsonIgnore] public int Price { get => price; set => price = value; }
    [JsonIgnore] public int Price_R { get => price_r; set => price_r = value; }
    [JsonIgnore] public int BuildTime { get => build_time; set => build_time = value; }
}
