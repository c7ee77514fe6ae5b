import { MAPS } from "#/lib/config";

export interface TileLayerConfig {
  url: string;
  /** Markup of our own, shown in the map's corner. */
  attribution: string;
  maxZoom: number;
  accessToken?: string;
}

const { DISPLAY, MAPBOX, OSM } = MAPS;

export function getTileLayerConfig(isLightTheme = false): TileLayerConfig {
  const maxZoom = DISPLAY.MAX_ZOOM;
  if (MAPS.PROVIDER !== "mapbox") {
    return {
      url: isLightTheme ? OSM.ALTERNATIVES.CARTO_LIGHT : OSM.TILE_URL,
      attribution: OSM.ATTRIBUTION,
      maxZoom,
    };
  }
  const accessToken = MAPBOX.ACCESS_TOKEN;
  if (!accessToken) throw new Error("Mapbox access token is required when provider is set to mapbox");
  return {
    url: MAPBOX.RASTER_TILE_URL.replace("{accessToken}", () => accessToken),
    attribution: `© <a href="https://www.mapbox.com/about/maps/" target="_blank" rel="noreferrer">Mapbox</a> ${OSM.ATTRIBUTION}`,
    maxZoom,
    accessToken,
  };
}

export const getMapZoomLevels = () => ({
  default: DISPLAY.DEFAULT_ZOOM,
  world: DISPLAY.WORLD_MAP_ZOOM,
  max: DISPLAY.MAX_ZOOM,
  min: DISPLAY.MIN_ZOOM,
});

export const getMapHeights = () => ({
  entry: DISPLAY.ENTRY_MAP_HEIGHT,
  world: DISPLAY.WORLD_MAP_HEIGHT,
  mini: DISPLAY.MINI_MAP_HEIGHT,
});
