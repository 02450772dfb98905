namespace Velmor.Ui;

/// <summary>The shop's pages, in their order.</summary>
public enum ShopPage { Packages, Gold, FreeRubies, Rubies }
