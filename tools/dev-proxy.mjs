/** All but the product's own files comes from the local platform beside the server. */
export default {
  '^/(?!(webshop|app|plavo|sot)/|@|node_modules/)': {
    target: `http://${process.env.PLATFORM_HOST}:8001`,
    ws: true,
  },
};
